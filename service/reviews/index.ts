import { reachOf } from '../engine/service'
import type { Subject } from '../engine/subject'
import { UnknownError } from '../engine/unknown'
import type { World } from '../engine/world'

declare module '../engine/world' {
  interface World {
    /** Oldest first. */
    reviews: Review[]
  }
}

/** Something that its author has handed in. The subject that it belongs to says what comes of the decision. */
export interface Review {
  kind: string
  /** What it is about: an order's number, a person's id. */
  id: number | string
  /** 0 waits, 1 accepted, 2 refused. */
  result: 0 | 1 | 2
  /** The reason. */
  msg: string
}

export const reviews: Subject = {
  tables: () => ({ reviews: [] }),
  controls: {
    review(service, { kind, id, result, msg = '' }) {
      const review = service.world.reviews.find((one) => isAbout(one, kind, id) && !one.result)
      if (!review) throw new UnknownError(`No "${kind}" of ${id} waits for a review`)
      Object.assign(review, { result: Number(result), msg })
      service.subjects.reviews[kind]?.(reachOf(service), review)
      return {}
    },
  },
}

export function handIn(world: World, kind: string, id: Review['id']) {
  world.reviews.push({ kind, id, result: 0, msg: '' })
}

/** Its author does not want it any more. */
export function dropReview(world: World, kind: string, id: Review['id']) {
  world.reviews = world.reviews.filter((one) => one.result || !isAbout(one, kind, id))
}

/** How the last one stands. */
export const reviewOf = (world: World, kind: string, id: Review['id']): Review | undefined =>
  world.reviews.findLast((one) => isAbout(one, kind, id))

const isAbout = (review: Review, kind: string, id: Review['id']) =>
  review.kind === kind && String(review.id) === String(id)
