import { computed, ref } from 'vue'
import type { CallRecord } from '@/common/callRecords'
import { usePageScope } from '@/common/use/usePageScope'

const TO_THE_END = 2

/** How long the two have talked, or still can: right also after a sleep of the phone. It stops for good. */
export function useCallClock(record: CallRecord, countsDown = false) {
  const { interval } = usePageScope()
  const { order_type, order_duration = 0, original_order_duration = 0 } = record.order_data ?? {}
  const seconds = countsDown ? (record.order_duration ?? 0) : order_duration
  const talkedMs = ref(0)
  let isOver = false
  let halt = () => {}

  function start() {
    if (isOver) return
    let last = Date.now()
    halt = interval(() => {
      const now = Date.now()
      talkedMs.value += now < last ? 1000 : now - last
      last = now
    }, 1000)
  }

  const time = computed(() => {
    const talked = Math.round(talkedMs.value / 1000)
    if (!countsDown && order_type !== TO_THE_END) return clockText(talked)
    const left = Math.max(0, seconds - talked)
    return left < 3600 ? clockText(left).slice(3) : clockText(left)
  })

  function stop() {
    isOver = true
    halt()
  }

  return { time, total: clockText(original_order_duration), start, stop }
}

const clockText = (seconds: number) =>
  [seconds / 3600, (seconds / 60) % 60, seconds % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':')
