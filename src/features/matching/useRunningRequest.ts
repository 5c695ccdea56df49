import { ref, shallowRef } from 'vue'
import type { FrameEvents } from '@/common/events'
import { type Ordering, readOrdering, takeOver } from './request'
import { useLiveReading } from './useLiveReading'

/**
 * The request that the person has running, kept as the service knows it for as long as the page is in sight.
 * `follow` runs after every reading. The result reads at once, and answers whether anything came.
 */
export function useRunningRequest(news: (keyof FrameEvents)[], follow: (now: Ordering) => unknown) {
  const request = shallowRef(takeOver())
  const hasFailed = ref(false)

  const read = useLiveReading(async () => {
    const now = await readOrdering()
    hasFailed.value = !now
    if (!now) return false
    request.value = now
    await follow(now)
    return true
  }, news)

  return { request, hasFailed, read }
}
