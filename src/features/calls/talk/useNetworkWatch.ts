import { ref } from 'vue'
import { usePageScope } from '@/common/use/usePageScope'
import { network } from '@/platform/device/network'

const PATIENCE_MS = 31_000
/** So long the engine has for its way back into the room. */
const RETURN_MS = 5000

/** A call outlives a short time without a network: afterwards it may be over all the same. */
export function useNetworkWatch({ onGone, onReturn }: { onGone: () => void; onReturn: () => void }) {
  const { own, timeout } = usePageScope()
  const isLost = ref(false)
  let stop = () => {}

  function follow() {
    stop()
    isLost.value = !network.isConnected
    stop = isLost.value ? timeout(onGone, PATIENCE_MS) : timeout(onReturn, RETURN_MS)
  }
  own(network.onChange(follow))
  if (!network.isConnected) follow()

  return isLost
}
