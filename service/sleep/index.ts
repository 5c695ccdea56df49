/*
 * Serves sleep sounds by category, as short shelves or page by page, and counts how often they are
 * played. The tracks themselves stay fixed: `updateReading` raises a count in `world.plays`, and
 * `toRow` adds it to the track's own `reading` whenever a row is built. A new world therefore
 * starts again from the listed numbers.
 */
import { pageOf } from '../engine/lists'
import { done, refuse, type Subject } from '../engine/subject'
import type { World } from '../engine/world'
import { categories, type Track } from './tracks'

declare module '../engine/world' {
  interface World {
    /** Plays of each sleep sound since the world began. */
    plays: Record<number, number>
  }
}

/** Sounds to fall asleep to; anybody can listen. */
export const sleep: Subject = {
  paths: {
    'index/AudioLink/getAudiOne': ({ world }) =>
      done({
        Classification: categories.map(({ id, name }) => ({ id, name })),
        arr: categories.map(({ tracks }) => tracks.slice(0, 6).map((track) => toRow(world, track))),
      }),
    'index/AudioLink/getAudiTwo': ({ world }) => done(shelfOf(world, 3, 3)),
    'index/AudioLink/getAudiThree': ({ world }) => done(shelfOf(world, 4, 4)),
    'index/AudioLink/getPageList': ({ fields, world }) => {
      const tracks = categories.find(({ id }) => id === Number(fields.cid))?.tracks ?? []
      // The request counts pages from 0 and `pageOf` from 1, so page 0 becomes 1.
      const page = Number(fields.page) + 1
      return done(pageOf(tracks, { page, limit: fields.show }, (track) => toRow(world, track)))
    },
    'index/AudioLink/getAudioDetail': ({ fields }) => {
      const track = find(fields.id)
      if (!track) return refuse('音频已下架')
      const { title, author, id } = track
      return done({ title, author, picture: cover(track), link: `/uploads/audio/${id}.mp3` })
    },
    'index/AudioLink/updateReading': ({ fields, world }) => {
      const track = find(fields.id)
      if (track) world.plays[track.id] = (world.plays[track.id] ?? 0) + 1
      return done()
    },
  },
  tables: () => ({ plays: {} }),
}

/** Some sounds of one category. */
function shelfOf(world: World, place: number, count: number) {
  // `place` is a position in `categories`, not an `id`: 3 means the fourth one. Reordering that
  // list changes what the shelves show, and place 4 needs at least five categories.
  const { id, name, tracks } = categories[place]
  return { Classification: [{ id, name }], arr: tracks.slice(0, count).map((track) => toRow(world, track)) }
}

/**
 * Builds a new row and leaves the track alone: with 200 listed and 3 plays the row shows 203,
 * while `track.reading` stays 200.
 */
const toRow = (world: World, track: Track) => ({
  ...track,
  img: cover(track),
  reading: track.reading + (world.plays[track.id] ?? 0),
})

const find = (id: unknown) => categories.flatMap(({ tracks }) => tracks).find((track) => track.id === Number(id))
const cover = ({ id }: Track) => `/uploads/audio/${id}.png`
