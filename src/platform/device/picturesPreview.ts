import { showImagePreview } from 'vant'
import { watch } from 'vue'
import { interceptBack, pages } from '@/platform/pages/stack'

/** The kit has a single preview: a second one takes it over. */
let finish = () => {}

/** Resolves when it is closed, which a system back and a change of the page do too. */
export function openPreview(
  images: readonly string[],
  startPosition: number,
  onHold?: (url: string) => unknown,
): Promise<void> {
  finish()
  return new Promise((resolve) => {
    const close = () => preview?.close()
    const ends = [
      interceptBack(() => {
        close()
        return true
      }),
      watch(() => pages.top?.id, close),
    ]
    const onClose = () => {
      for (const end of ends) end()
      resolve()
    }
    finish = onClose
    const options = {
      images: [...images],
      startPosition,
      showIndex: images.length > 1,
      closeOnPopstate: false,
      onClose,
      // The app's own sheets and messages lie beneath the preview.
      onLongPress({ index }: { index: number }) {
        if (!onHold) return
        close()
        onHold(images[index])
      },
    }
    const preview = showImagePreview(options)
  })
}
