import { ref, watch } from 'vue'
import { showToast } from '@/platform/messages'

/** The tick beneath the terms, without which nobody can log in. */
export function useAgreement() {
  const hasAgreed = ref(false)
  /** Somebody has tried to log in without the tick. */
  const isMissing = ref(false)
  const forget = () => {
    isMissing.value = false
  }
  watch(hasAgreed, forget, { flush: 'sync' })

  function checkAgreement() {
    isMissing.value = !hasAgreed.value
    if (isMissing.value) showToast('请先勾选同意《用户协议》与《隐私协议》')
    return hasAgreed.value
  }

  return { hasAgreed, isMissing, checkAgreement }
}
