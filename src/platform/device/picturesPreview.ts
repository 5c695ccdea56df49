import { showImagePreview } from 'vant'
import { interceptBack } from '../pages/stack'

/** Resolves when it is closed, which a system back does too. */
export function openPreview(images: string[], startPosition: number): Promise<void> {
  return new Promise((resolve) => {
    const options = { images, startPosition, showIndex: images.length > 1, closeOnPopstate: false, onClose }
    const preview = showImagePreview(options)
    const release = interceptBack(() => {
      preview?.close()
      return true
    })

    function onClose() {
      release()
      resolve()
    }
  })
}
