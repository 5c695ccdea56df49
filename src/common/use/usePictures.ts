import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded } from '@/common/api/success'
import { setBaseImage } from '@/common/tools/addresses'
import { useUploads } from './useUploads'

/**
 * Pictures that go with a form: `paths` is its field, and `components/PictureTiles.vue` draws the `tiles`. `toKept` says
 * how the path of a new one is kept, where the service wants something else.
 */
export function usePictures(most: number, toKept = (path: string) => path) {
  const paths = useUploads({
    async send(filePath) {
      const upload = { filePath, name: 'file', formData: { directory: 'upload' } }
      const reply = await api.POSTUPLOADFORMUPLOAD(upload, { url: 'text!' })
      return hasSucceeded(reply) ? toKept(reply.data.url) : undefined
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
