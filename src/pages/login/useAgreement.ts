import { ref } from 'vue'
import { agreeToTerms } from '@/common/login/client'
import { showToast } from '@/platform/messages'

/** Nobody logs in without having agreed to the terms. */
export function useAgreement() {
  const isXY = ref(false)
  /** The carrier's screen asks for the agreement itself; from then on it counts for the other ways too. */
  const isuniverifylogin = ref(false)

  function isAgreed() {
    if (!isXY.value && !isuniverifylogin.value) {
      showToast('请先勾选同意《用户协议》与《隐私协议》')
      return false
    }
    agreeToTerms()
    return true
  }

  return { isXY, isuniverifylogin, isAgreed }
}
