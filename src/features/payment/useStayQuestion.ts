import { type Ref, ref } from 'vue'
import { onBack, onUnload } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { forgetWayBack } from './handOver'

/** Asks whoever is about to leave before anything was paid whether they want to stay; once, and not helpers. */
export function useStayQuestion(hasReturned: Ref<boolean>) {
  const isAsking = ref(false)

  onBack(() => {
    if (isAsking.value || hasReturned.value || storage.get('pay_back') === 'utterance') return false
    isAsking.value = true
    return true
  })

  onUnload(forgetWayBack)

  return isAsking
}
