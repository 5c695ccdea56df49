import { type Shaped, shape } from '@/common/api/shape'
import { setBaseImage } from '@/common/tools/addresses'
import { sendFile } from './sendFile'
import { useUploads } from './useUploads'

/**
 * Pictures that go with a form: `paths` is its field, and `components/PictureTiles.vue` draws the `tiles`. `toKept` says
 * how the path of a new one is kept, where the service wants something else.
 */
export function usePictures(most: number, toKept = (path: string) => path) {
  const paths = useUploads({
    async send(file) {
      const path = await sendFile(file)
      return path && toKept(path)
    },
    toAddress: setBaseImage,
  })
  const { uploads, add, retry, remove } = paths
  return { paths, tiles: { most, uploads, add, retry, remove } }
}

export type Tiles = ReturnType<typeof usePictures>['tiles']

/** A picture as some forms send it and the service gives it back. */
export const PictureEntry = shape({ url: 'text?', path: 'text?' })
export type PictureEntry = Shaped<typeof PictureEntry>

export const toEntries = (paths: string[]) => paths.map((path) => ({ url: setBaseImage(path), path }))
export const toPaths = (entries: PictureEntry[] = []) => entries.flatMap(({ url, path }) => path || url || [])
