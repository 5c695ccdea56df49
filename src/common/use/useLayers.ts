import { ref } from 'vue'
import { closeAtBack } from './closeAtBack'

/** What can open over a page, one at a time: `layer` is its name, and each takes `v-bind="isOpen('rules')"`. */
export function useLayers<Name extends string>() {
  const layer = ref<Name>()
  closeAtBack(layer, undefined)

  const isOpen = (name: Name) => ({
    open: layer.value === name,
    'onUpdate:open': (isNow: boolean) => {
      layer.value = isNow ? name : undefined
    },
  })
  return { layer, isOpen }
}
