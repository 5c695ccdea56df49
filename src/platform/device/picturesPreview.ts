import { showImagePreview } from 'vant'
import { watch } from 'vue'
import { interceptBack, pages } from '@/platform/pages/stack'

/** The kit has a single preview: a second one takes it over. */
let finish = () => {}

/** Resolves when it is closed, which a system back and a change of the page do too. */
export function openPreview(images: readonly string[], startPosition: number): Promise<void> {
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
    }
    const preview = showImagePreview(options)
  })
}
