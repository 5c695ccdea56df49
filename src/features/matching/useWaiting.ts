import { computed, reactive, ref } from 'vue'
import { api } from '@/common/api'
import type { PagePath } from '@/common/routes'
import { leavePage } from '@/common/use/leavePage'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageScope } from '@/common/use/usePageScope'
import { onBack, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { hasComeAbout } from './outcome'
import { handOn, pageOf } from './request'
import { useRunningRequest } from './useRunningRequest'

/** The reason that the service keeps for those who leave while they wait. */
const LEFT_WAITING = 6

/** The page on which a person waits: until a listener signs up, the time is over, or they leave. */
export function useWaiting() {
  const page = usePage()
  const leaveLater = useLeaveLater()
  const isTimedOut = ref(false)
  /** Kept after the time is over, so that the same request can be sent to the listeners once more. */
  let order_id: number | string = ''

  const { request, hasFailed, read } = useRunningRequest(['match_push', 'match_sign_up', 'match_cancel'], (now) => {
    const { order_data } = now
    if (isLeaving.value) return
    if (!order_data) isTimedOut.value = true
    else {
      order_id = order_data.order_id ?? ''
      const follower = pageOf(order_data)
      if (follower === page.path || !page.isTop()) return
      handOn(now)
      return moveOn(follower)
    }
  })
  // The time may be over before the first answer comes.
  order_id = request.value?.order_data?.order_id ?? ''
  usePageScope().listen('match_cancel', () => {
    if (page.isTop() && !isLeaving.value) isTimedOut.value = true
  })

  const [moveOn] = useOneAtATime((path: PagePath) => pages.replace(path))
  const isRunning = async () => (await read()) && Boolean(request.value?.order_data)

  const [retry, isRetrying] = useOneAtATime(async () => {
    const reply = await api.GETMATCHRETRYORDER({ order_id })
    if (!(await hasComeAbout(reply, isRunning))) return
    // A reading that began earlier may still say that no request runs.
    const isKnown = await read()
    isTimedOut.value = isKnown && !request.value?.order_data
  })

  /** However often somebody asks to leave, the request is cancelled once. */
  const [leave, isLeaving] = useOneAtATime(async () => {
    isTimedOut.value = false
    if (!request.value) await read()
    if (request.value && !request.value.order_data) {
      await leaveLater(leavePage, 0)
      return true
    }
    order_id = request.value?.order_data?.order_id ?? ''
    const reply = await api.GETMATCHCANCEL({ order_id, cancel_id: LEFT_WAITING })
    const isOver = await hasComeAbout(reply, async () => (await read()) && !request.value?.order_data)
    if (isOver) await leaveLater(leavePage, 0)
    return isOver
  })
  onBack(() => {
    // News that came while the question was open count if the person stays.
    leave().then((hasLeft) => hasLeft === false && read())
    return true
  })

  return reactive({
    /** `failed` when nothing is known of a request: the page must not say that listeners hear of it. */
    state: computed(() => (hasFailed.value && !request.value ? 'failed' : 'ready')),
    read,
    told: computed(() => request.value?.connection_data?.push_count || ''),
    listeners: computed(() => request.value?.connection_data?.teacher_list ?? []),
    isTimedOut,
    isRetrying,
    isLeaving,
    retry,

    /** The request has ended: the person can change their wishes on the form beneath. */
    backToForm() {
      isTimedOut.value = false
      return leavePage()
    },
  })
}
