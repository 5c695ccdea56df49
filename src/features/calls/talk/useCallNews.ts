import { watch } from 'vue'
import { $store } from '@/common/store'
import { usePageScope } from '@/common/use/usePageScope'
import type { CallLine } from '@/features/calls/lines/line'
import { askQuietly } from '@/features/calls/requests'
import { onShow, usePage } from '@/platform/pages/page'
import { useNetworkWatch } from './useNetworkWatch'

/** Rooms in these states are closed. */
const CLOSED = [0, 3, 4]
const OPEN = 1
const AGAIN_MS = 5000

interface Hands {
  log(name: string, ...data: unknown[]): void
  end(text?: string): void
  cancelled(text?: string): void
  lastMinute(): void
  /** Until the two talk, or the call is over. */
  isWaiting(): boolean
}

/** What the service knows about the call. Its signals may be lost: whoever waits or has been away asks. */
export function useCallNews(
  line: CallLine,
  channel_name: string,
  { log, end, cancelled, lastMinute, isWaiting }: Hands,
) {
  const page = usePage()
  const { listen, timeout, interval } = usePageScope()

  listen(line.cancelled, (frame) => {
    if (!page.isTop()) return
    log(`接受到推送${line.cancelled}`, frame)
    cancelled(frame.msg || undefined)
  })
  listen(line.lastMinute, (frame) => {
    if (!page.isTop()) return
    log(`接受到推送${line.lastMinute}`, frame)
    lastMinute()
  })

  async function checkStatus() {
    const reply = await askQuietly(line.vendor, 'getStatus', undefined, { status: 'number' })
    if (!reply) return
    log('获取rtc状态', reply)
    if (reply.data?.status === 0) end('对方已挂断，通话结束')
  }
  onShow(checkStatus)
  watch(
    () => $store.client_id,
    (id) => void (id && checkStatus()),
  )
  interval(() => isWaiting() && checkStatus(), AGAIN_MS)

  /** `atLeast`: with fewer people in it the room is no use. */
  async function checkRoom(atLeast = 0) {
    const reply = await askQuietly(line.vendor, 'getRoom', { channel_name }, { stats: 'number', total: 'number' })
    if (!reply?.data) {
      // Nobody stays behind in a room without knowing: a refusal is an answer too.
      if (atLeast) reply === null ? timeout(() => checkRoom(atLeast), AGAIN_MS) : end()
      return
    }
    log('获取房间信息', reply)
    const { stats = 0, total = 0 } = reply.data
    if (CLOSED.includes(stats) || (stats === OPEN && total < atLeast)) end()
  }

  const isLost = useNetworkWatch({ onGone: () => end('网络已断开'), onReturn: checkRoom })
  return { checkStatus, checkRoom, isLost }
}
