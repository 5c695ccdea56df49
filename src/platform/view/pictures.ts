import { network } from '@/platform/device/network'

const TRIES = 10
const REST_MS = 200

/** How often each picture that did not come has been asked for again. */
const tries = new WeakMap<HTMLImageElement, { src: string; count: number }>()

/** On a weak network pictures get lost: each is tried ten more times, and again when the network is back. */
export function retryPictures() {
  document.addEventListener('error', ({ target }) => target instanceof HTMLImageElement && retry(target), true)
  document.addEventListener(
    'load',
    ({ target }) => target instanceof HTMLImageElement && target.classList.remove('lost'),
    true,
  )
  network.onChange(() => {
    if (!network.isConnected) return
    for (const picture of lostPictures()) {
      tries.delete(picture)
      load(picture, picture.src)
    }
  })
}

/** For whoever comes back to a page, or reads it anew: once each, since some pictures are gone for good. */
export function askForLostPictures() {
  for (const picture of lostPictures()) load(picture, picture.src)
}

const lostPictures = () =>
  [...document.querySelectorAll('img')].filter(
    (picture) => picture.complete && !picture.naturalWidth && tries.has(picture),
  )

function retry(picture: HTMLImageElement) {
  const { src } = picture
  picture.classList.add('lost')
  const known = tries.get(picture)
  const count = known?.src === src ? known.count + 1 : 1
  tries.set(picture, { src, count })
  if (count <= TRIES && network.isConnected) setTimeout(load, REST_MS, picture, src)
}

/** The same address once more, unless the page shows another picture by now. */
function load(picture: HTMLImageElement, src: string) {
  if (picture.isConnected && picture.src === src) picture.src = src
}
