import { reactive } from 'vue'
import { setBaseImage } from '@/common/tools/addresses'
import { checkphotoLibrary, offerSettings } from '@/common/tools/permissions'
import { sendDrawn } from '@/common/use/sendFile'
import { useUploads } from '@/common/use/useUploads'
import { cropPicture } from '@/platform/device/crop'
import { choosePictures } from '@/platform/device/pictures'

const ALBUM = '需要访问你的存储设备来选择图片，请在授权对话框中允许相册权限'

/** The face that others see, cut out of a photo. `paths` is its field in a form. */
export function usePortrait() {
  const paths = useUploads({ send: sendDrawn, toAddress: setBaseImage })

  async function choose() {
    if (!(await checkphotoLibrary(''))) return offerSettings(ALBUM)
    const [photo] = await choosePictures({ count: 1, from: 'either' })
    const picture = photo && (await cropPicture(photo.url))
    if (!picture) return
    for (const earlier of [...paths.uploads]) paths.remove(earlier)
    paths.add([picture])
  }

  return {
    paths,
    portrait: reactive({
      uploads: paths.uploads,
      choose,
      /** What has failed is sent again, everything else chosen anew. */
      change() {
        const [upload] = paths.uploads
        if (upload?.state === 'failed' && upload.preview) return paths.retry(upload)
        return choose()
      },
    }),
  }
}
