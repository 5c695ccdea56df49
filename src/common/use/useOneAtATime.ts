import { type Ref, ref } from 'vue'

/**
 * An action that is busy from the tap to the end of the attempt: what is tapped meanwhile does nothing.
 * After a failure it is free again.
 */
export function useOneAtATime<Args extends unknown[], Result>(
  action: (...args: Args) => Promise<Result>,
): [run: (...args: Args) => Promise<Result | undefined>, isBusy: Ref<boolean>] {
  const isBusy = ref(false)

  async function run(...args: Args) {
    if (isBusy.value) return
    isBusy.value = true
    try {
      return await action(...args)
    } finally {
      isBusy.value = false
    }
  }

  return [run, isBusy]
}
