import { computed, shallowReactive } from 'vue'
import { setImgPath } from '@/common/use/filters'
import { sendDrawn } from '@/common/use/sendFile'
import { type Upload, type Uploads, useUploads } from '@/common/use/useUploads'
import { cropPicture } from '@/platform/device/crop'

const SIDE_PX = 375

/**
 * Places in a row that each hold one photo or none. As a field of a form they count as the list of their paths; an
 * empty place is `null`.
 */
export function usePhotoPlaces() {
  const places = shallowReactive<Uploads[]>([])

  const paths = computed<(string | null)[]>({
    get: () => places.map((place) => place.value[0] ?? null),
    set(paths) {
      while (places.length < paths.length) places.push(openPlace())
      for (const [index, place] of places.entries()) {
        const path = paths[index] ?? null
        place.value = path === null ? [] : [path]
      }
    },
  })

  return Object.assign(paths, {
    places,
    isRunning: () => places.some((place) => place.isRunning()),
    async finish() {
      const sent = await Promise.all(places.map((place) => place.finish()))
      if (!sent.includes(undefined)) return paths.value
    },
  })
}

const openPlace = () => useUploads({ send: sendDrawn, toAddress: setImgPath })

/** For `PictureTiles`: one place, whose photo is cut before it is sent. */
export function toTiles(place: Uploads, askToRemove: (upload: Upload) => unknown) {
  const cut = (file: string) => cropPicture(file, { size: SIDE_PX, isSquare: true })
  return {
    most: 1,
    uploads: place.uploads,
    remove: askToRemove,
    async add([file]: string[]) {
      const content = file && (await cut(file))
      if (content) place.add([content])
    },
    /** What was cut before is sent as it is. */
    async retry(upload: Upload, file?: string) {
      if (!file) return
      place.retry(upload, file === upload.preview ? file : await cut(file))
    },
  }
}
