import { computed, reactive, ref, watch } from 'vue'
import { api } from '@/common/api'
import { leavePage } from '@/common/use/leavePage'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { introduce } from '@/features/chat/introduction'
import { Layer, openChat } from '@/features/chat/openChat'
import { type TeacherCard, withTitles } from '@/features/listeners/card'
import { onBack, onShow, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { matchedCall } from './matchedCall'
import { useRunningRequest } from './useRunningRequest'

/** A tap can be corrected for this long: the next one within it counts in place of the first. */
const RETHINK_MS = 300

/** The page on which a person chooses among the listeners who have signed up for their request. */
export function useListenerChoice() {
  const page = usePage()
  const { listen, timeout } = usePageScope()
  const listeners = ref<TeacherCard[]>([])
  const isOverTime = ref(false)
  const isConfirming = ref(false)
  let forgetTap = () => {}
  /** Who was tapped last: the chat of another one, which was on its way already, does not call unasked. */
  let tapped: number | undefined
  /** The listener of a free talk whose confirmation got no answer: it may have been given to them. */
  let unheard: TeacherCard | undefined

  onShow(matchedCall.forget)

  const { request, hasFailed, read } = useRunningRequest(['match_sign_up'], async ({ match_data, order_data }) => {
    order = order_data ?? order
    const isLeft = !page.isTop() || isOverTime.value || isConfirming.value
    if (match_data || isLeft) return
    if (unheard) await talkTo(unheard)
    if (!unheard) await page.switchTab('pages/home/home')
  })
  /** The last request that was read, kept after it has ended: choosing the same listener again must work. */
  let order = request.value?.order_data
  watch(
    () => request.value?.match_data?.teacher_list,
    (signedUp = []) => {
      listeners.value = inPlace(listeners.value, signedUp)
    },
    { immediate: true },
  )
  listen('match_cancel', () => {
    if (page.isTop() && !isConfirming.value) isOverTime.value = true
  })

  /** Whoever was given a free talk without hearing of it is led to its chat, from where nobody calls by itself. */
  const [cancel, isLeaving] = useOneAtATime(async () => {
    // While a free talk is being given to a listener nobody leaves: the talk would be lost.
    if (isConfirming.value) return
    if (unheard) await read()
    await page.push('pages/module_home/matching/cancelListening')
  })
  onBack(() => {
    if (isOverTime.value) leavePage()
    else cancel()
    return true
  })

  function choose(card: TeacherCard) {
    forgetTap()
    tapped = card.id
    if ($user.getToken()) forgetTap = timeout(() => isLeaving.value || take(card), RETHINK_MS)
    else pages.push('pages/login/login')
  }

  async function take(card: TeacherCard) {
    await talkTo(card)
    // A free talk that was given without an answer is found by the next reading.
    if (unheard) read()
  }

  /** Opens the listener's chat. With a coupon the service confirms the match at once, otherwise when the two talk. */
  async function talkTo(card: TeacherCard) {
    if (!page.isTop() || isOverTime.value || isConfirming.value) return
    const { id, name, picture, problem, isMinuteCall, isFirstOrderCall, price } = card
    // The call is placed without asking only at a price that the card shows, or for nothing.
    const minutePrice = (isMinuteCall && !isFirstOrderCall && price) || 0
    const { order_id = '', coupon_id } = order ?? {}
    const isFree = coupon_id !== '' && Number(coupon_id) !== 0
    introduce(id, name, picture)
    isConfirming.value = isFree
    unheard = undefined
    const isOpen = await openChat(id, {
      layer: Layer.Call,
      recommended: problem ? 1 : '',
      replaces: isFree,
      async ask() {
        const reply = isFree
          ? await api.GETMATCHORDERCONFIRM({ order_id, teacher_uid: id }, { url: 'text' })
          : await $user.chatVerify(id)
        if (reply?.code === 1 && page.isTop() && !isLeaving.value)
          matchedCall.choose(id, tapped === id ? minutePrice : undefined, isFree ? undefined : order_id)
        if (isFree && reply === null) unheard = card
        return reply
      },
    }).finally(() => {
      isConfirming.value = false
    })
    // The chat did not open: when the person opens it another time, nothing may call by itself.
    if (isOpen === false && page.isTop()) matchedCall.forget()
  }

  return reactive({
    /** Not `ready` until the listeners are there. */
    state: computed(() => {
      if (listeners.value.length || request.value?.match_data) return 'ready'
      return hasFailed.value ? 'failed' : 'loading'
    }),
    read,
    listeners,
    count: computed(() => request.value?.match_data?.teacher_list?.length ?? ''),
    endsAt: computed(() => request.value?.match_data?.count_down_ms ?? 0),
    tip: computed(() => request.value?.match_data?.tip),
    isOverTime,
    choose,
    cancel,
    leavePage,
  })
}

/**
 * A tap on a card places a paid call, so none may move away from under a finger: those that stand there stay in their
 * places, and others come beneath.
 */
function inPlace(shown: TeacherCard[], signedUp: TeacherCard[]) {
  const fresh = new Map(signedUp.map((card) => [card.id, withTitles(card)]))
  const kept = shown.map((card) => fresh.get(card.id) ?? card)
  for (const { id } of shown) fresh.delete(id)
  return [...kept, ...fresh.values()]
}
