import type { Subject } from '../engine/subject'
import { certifications } from './certifications'
import { mark } from './mark'
import { proof } from './proof'

/** What listeners pay for to be known as good at it. */
export const recognition: Subject = {
  paths: { ...certifications.paths, ...mark.paths, ...proof.paths },
  reviews: certifications.reviews,
}
