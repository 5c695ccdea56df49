import { type Ref, ref } from 'vue'
import { onBack, onUnload } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { forgetWayBack } from './handOver'

/** Asks a user who leaves without having tried to pay whether they want to stay. Once, and never a listener. */
export function useStayQuestion(hasTried: Ref<boolean>) {
  const isAsking = ref(false)

  onBack(() => {
    if (isAsking.value || hasTried.value || storage.get('pay_back') === 'utterance') return false
    isAsking.value = true
    return true
  })

  onUnload(forgetWayBack)

  return isAsking
}
