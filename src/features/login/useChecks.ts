import { ref, watch } from 'vue'
import { showToast } from '@/platform/messages'

type Check<Part> = [isFine: unknown, part: Part, complaint: string]

/** Finds the first thing that keeps a form from being sent, tells it and marks the field, until something changes. */
export function useChecks<Form extends object>(form: Form) {
  const wrong = ref<keyof Form>()
  const forget = () => {
    wrong.value = undefined
  }
  watch(form, forget, { flush: 'sync' })

  function passes(checks: Check<keyof Form>[]) {
    const fault = checks.find(([isFine]) => !isFine)
    wrong.value = fault?.[1]
    if (fault) showToast(fault[2])
    return !fault
  }

  return { wrong, passes }
}
