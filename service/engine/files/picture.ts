import { renderSVG } from 'uqr'
import { escapeMarkup } from '../text'
import { drawCallButton } from './callButton'
import { chanceFor } from './chance'
import { gifts } from './gifts'
import { drawCertificate, drawMedal, drawTopic, invitationGround, posterGround } from './papers'
import { drawPortrait } from './portrait'
import { proofs } from './proofs'
import { samples } from './samples'
import { drawScenery } from './scenery'

/**
 * Draws a picture for a path that has no file: always the same for the same path.
 * `head/woman` and `head/man` give faces, `banner/TEXT.png` a banner with that text, `gift/tea` a gift,
 * `ico_call_LINE` what one calls by, everything else scenery.
 * `code/TEXT.svg` is a code that a phone can read; so are the pictures by which people follow the service.
 * `images/example.jpg` and its like show how a picture of an application is meant.
 * `certificate/TEXT.png` gives a certificate, `medal`, `topic/1` and `poster/listener` what a listener's page shows.
 * The size comes from what the image store takes behind the path: `?imageView2/0/w/345/h/121`.
 */
export function drawPicture(path: string, query: string, host = 'localhost'): string {
  if (path.endsWith('/ico_code2.jpg')) return renderSVG(`http://${host}/official-account`)
  const chance = chanceFor(path)
  const face = path.match(/\/head\/(woman|man)\b/)?.[1]
  if (face) return drawPortrait(chance, face as 'woman' | 'man')
  const gift = path.match(/\/gift\/(\w+)/)?.[1]
  if (gift && Object.hasOwn(gifts, gift)) return gifts[gift]
  const line = path.match(/\/ico_call_(\w+)/)?.[1]
  if (line) return drawCallButton(line === 'video')
  const code = path.match(/\/code\/(.+)\.svg$|\/images\/(?:vlq_\w+|service|customer_service|customerwx\d)\.jpg$/)
  if (code) return renderSVG(decodeURIComponent(code[1] ?? path))
  const sample = path.match(/\/images\/(\w*example)\.jpg$/)?.[1]
  if (sample && Object.hasOwn(samples, sample)) return samples[sample]
  const certificate = path.match(/\/certificate\/([^/]+)\.\w+$/)?.[1]
  if (certificate) return drawCertificate(escapeMarkup(certificate))
  const topic = path.match(/\/topic\/(\d+)/)?.[1]
  if (topic) return drawTopic(Number(topic))
  if (path.endsWith('/medal.png')) return drawMedal()
  const proof = path.match(/\/proof-(\w+)\.png$/)?.[1]
  if (proof && Object.hasOwn(proofs, proof)) return proofs[proof]
  if (path.endsWith('/poster/listener.png')) return posterGround
  if (path.endsWith('/poster/invitation.png')) return invitationGround
  const title = path.match(/\/banner\/([^/]+)\.\w+$/)?.[1]
  const size = decodeURIComponent(query)
    .match(/w\/(\d+)\/h\/(\d+)/)
    ?.slice(1)
    .map(Number)
  const [width, height] = size ?? (title ? [345, 121] : [400, 400])
  return drawScenery(chance, { width: width * 2, height: height * 2, title: title && escapeMarkup(title) })
}
