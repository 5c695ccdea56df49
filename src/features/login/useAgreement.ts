import { ref, watch } from 'vue'
import { showToast } from '@/platform/messages'

/** The tick beneath the terms. Nobody goes on without it. */
export function useAgreement() {
  const isXY = ref(false)
  /** Somebody wanted to. */
  const isMissing = ref(false)
  const forget = () => {
    isMissing.value = false
  }
  watch(isXY, forget, { flush: 'sync' })

  function isAgreed() {
    isMissing.value = !isXY.value
    if (isMissing.value) showToast('请先勾选同意《用户协议》与《隐私协议》')
    return isXY.value
  }

  return { isXY, isMissing, isAgreed }
}
