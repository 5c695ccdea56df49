import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { tellFailure } from '@/common/api/success'
import type { PagePath } from '@/common/routes'
import { leavePage } from '@/common/use/leavePage'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageStay } from '@/common/use/usePageStay'
import { $user } from '@/common/user'
import { sinceWhen } from '@/common/user/sinceWhen'
import { showToast } from '@/platform/messages'
import { onBack, onShow, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { matchedCall } from './matchedCall'
import { handOn, type Ordering, pageOf, readOrdering } from './request'
import { useFreeTalks } from './useFreeTalks'
import { useLiveReading } from './useLiveReading'
import { useWishes } from './useWishes'

const Recommended = shape({ id: 'id', picture: 'text?', name: 'text', help: 'count' })

/** The form that asks listeners for a talk at once. While a request runs it opens the page that follows it. */
export function useRelease() {
  const page = usePage()
  const wishes = useWishes()
  const talks = useFreeTalks()
  const listeners = ref<Shaped<typeof Recommended>[]>([])
  const sheet = ref<'' | 'topic' | 'coupon'>('')
  const isWarned = ref(false)
  /** The coupons or the running request could not be read: before they are, nothing can be released. */
  const hasFailed = ref(false)
  let request: Ordering | undefined
  let latest: Promise<boolean[]> | undefined
  /** The person has read what another cancellation would cost them. */
  let hasAgreed = false

  onShow(() => {
    if ($user.isListener) leavePage()
    matchedCall.forget()
    request = undefined
    hasAgreed = false
    wishes.chooseTopic()
    talks.outdate()
  })
  const read = useLiveReading(async () => {
    if ($user.isListener) return true
    readListeners()
    latest = Promise.all([readRequest(), talks.read(), wishes.read()])
    const areRead = await latest
    hasFailed.value = !isReady()
    return areRead.every(Boolean)
  }, [])
  usePageStay(() => 'module_home/matching/releaseOrder')
  onBack(() => {
    const isOpen = sheet.value !== '' || isWarned.value
    sheet.value = ''
    isWarned.value = false
    return isOpen
  })

  async function readListeners() {
    const reply = await api.GETINDEXLIST(sinceWhen(), [Recommended])
    if (reply?.data) listeners.value = reply.data
  }

  async function readRequest() {
    const now = await readOrdering()
    if (!now) return false
    request = now
    if (now.order_data && page.isTop()) {
      handOn(now)
      await moveOn(pageOf(now.order_data))
    }
    return true
  }
  const [moveOn] = useOneAtATime((path: PagePath) => pages.push(path))

  const [release, isReleasing] = useOneAtATime(async () => {
    if (!(await $user.loginModal())) return
    if (!isReady()) await latest
    if (!isReady()) await read()
    if (!isReady()) return tellFailure(null)
    if (!page.isTop()) return
    if (request?.init?.cancel_tip && !hasAgreed) {
      isWarned.value = true
      return
    }
    const reply = await api.GETMATCHORDERCREATE({
      ...wishes.fields,
      coupon_id: talks.state.chosen,
      teacher_type: 0,
      ...sinceWhen(),
    })
    if (reply && reply.code !== 1) showToast(reply.msg)
    // The coupon may be the reason for the refusal: reading the list again takes it off the form.
    if (reply !== null && reply.code !== 1) await talks.read()
    // Whatever the answer was, the service knows whether a request runs now.
    if (!(await readRequest())) read()
    if (reply === null && !request?.order_data) tellFailure(reply)
  })
  /** False until the coupons have come: without them a free talk would be charged. */
  const isReady = () => talks.state.load === 'ready' && request !== undefined

  return reactive({
    wishes,
    talks,
    listeners,
    sheet,
    isWarned,
    hasFailed,
    isReleasing,
    release,

    releaseAllTheSame() {
      hasAgreed = true
      isWarned.value = false
      return release()
    },
  })
}
