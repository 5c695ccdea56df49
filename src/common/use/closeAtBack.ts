import type { Ref } from 'vue'
import { onBack } from '@/platform/pages/page'

/** A back by the person closes what is open over their page, and only then the page. */
export function closeAtBack<Open>(layer: Ref<Open>, closed: Open) {
  onBack(() => {
    const wasOpen = layer.value !== closed
    layer.value = closed
    return wasOpen
  })
}
