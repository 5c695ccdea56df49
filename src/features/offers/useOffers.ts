import { computed, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import type { Answer } from '@/common/api/reply'
import { hasSucceeded, orArrived } from '@/common/api/success'
import { $store } from '@/common/store'
import { useFreeMoment } from '@/common/use/useFreeMoment'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import type { UserInfo } from '@/common/user/types'
import { openMatching } from '@/features/listeners/openMatching'
import { useRecommendation } from '@/features/listeners/useRecommendation'
import { showToast } from '@/platform/messages'
import { onBack, onHide, onShow, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { Gift, Invitation, ReturnCoupon } from './records'

/** So long after its start the app offers nothing of its own accord. */
const QUIET_MS = 10_000
/** So long the toast about the coupons stands before the next page opens. */
const READING_MS = 1000

/** At most one of these lies over the page. */
interface Offer {
  gift?: Gift
  invitation?: Invitation
  coupons?: ReturnCoupon[]
  /** The page that asks what they want solved. */
  questions?: true
}

/**
 * What the home tab offers to those who look for help, each thing once in a run of the app: a gift, else an invitation,
 * else a listener; coupons for who has been away; and the questions about what they want solved.
 * `isCovered` tells of what else lies over the page.
 */
export function useOffers(isCovered: () => boolean) {
  const { timeout, listen } = usePageScope()
  const page = usePage()
  const recommendation = useRecommendation()

  const offer = shallowRef<Offer>({})
  const close = () => {
    offer.value = {}
  }
  const isOffering = computed(() => Object.keys(offer.value).length > 0)
  const moment = useFreeMoment(() => isOffering.value || recommendation.isShown.value || isCovered())
  const { whenFree } = moment

  /** A visitor has closed the gift. A bar reminds them that it waits behind the log-in. */
  const hasLeftGift = ref(false)
  let wasSignedIn = Boolean($user.getToken())

  /** Counts the rounds: answers that belong to an earlier one are dropped. */
  let round = 0
  let cancelStart = () => {}
  function end() {
    round++
    cancelStart()
    moment.forget()
    recommendation.cancel()
  }

  async function ask<Data>(request: Promise<Answer<Data>>, goOn: (data: Data) => void) {
    const own = round
    const reply = await request
    if (own === round && reply && reply.data) goOn(reply.data)
  }

  /** Begins anew whenever the service has told who is looking. */
  async function start(viewer: Partial<UserInfo>) {
    end()
    const own = round
    const isWelcome = hasJustSignedIn()
    if (viewer.identity_id) close()
    else if (isWelcome) await offerGift()
    else {
      const sinceStart = Date.now() - (storage.get('experience_time') ?? 0)
      cancelStart = timeout(() => whenFree(offerGift), QUIET_MS - Math.min(Math.max(sinceStart, 0), QUIET_MS))
    }
    if (viewer.is_paid === 1) await offerCoupons(Boolean(viewer.identity_id))
    if (own === round && !viewer.identity_id && $user.getToken()) askQuestions()
  }

  /** A visitor who has just signed in is shown the promised gift at once, before all other offers. */
  function hasJustSignedIn() {
    const wasVisitor = !wasSignedIn
    wasSignedIn = Boolean($user.getToken())
    if (!wasSignedIn || !wasVisitor) return false
    close()
    hasLeftGift.value = false
    storage.remove('show_experience')
    moment.endRest()
    return true
  }

  const readGift = () => InitialRequest(api.readNewcomerGift, {}, Gift)
  const offerGift = () =>
    ask(readGift(), (gift) => {
      if (gift.data?.status === 1) whenFree(() => showOnce('show_experience', { gift }))
      else if ($user.getToken()) whenFree(invite)
    })

  const invite = () =>
    ask(InitialRequest(api.readInvitation, {}, Invitation), (invitation) => {
      if (invitation.status === 1) whenFree(() => showOnce('show_Invitation', { invitation }))
      else recommendation.ask(whenFree)
    })

  /** Once in a run of the app. Where quick matching is switched off there is nothing to offer. */
  function showOnce(flag: 'show_experience' | 'show_Invitation', next: Offer) {
    if (storage.get(flag) === 1) return
    storage.set(flag, 1)
    if ($store.match_switch) offer.value = next
  }

  const readCoupons = () => InitialRequest(api.readReturnCoupons, {}, { is_pop: 'flag', list: [ReturnCoupon] })
  async function offerCoupons(isListener: boolean) {
    if (storage.get('is_getOldUserReturnList') === 1) return
    await ask(readCoupons(), ({ is_pop, list = [] }) => {
      const show = () => {
        storage.set('is_getOldUserReturnList', 1)
        if (is_pop && list.length && !isListener) offer.value = { coupons: list }
      }
      if (is_pop) whenFree(show)
      else show()
    })
  }

  const askQuestions = () =>
    ask(InitialRequest(api.checkTagQuestion, {}, { status: 'number', open: 'number' }), ({ status, open }) => {
      if (!status && open === 1) whenFree(openQuestions)
    })
  async function openQuestions() {
    if (storage.get('show_checkTagQuestion') === 1) return
    storage.set('show_checkTagQuestion', 1)
    offer.value = { questions: true }
    if (await pages.push('pages/module_home/problemSelection')) return
    storage.remove('show_checkTagQuestion')
    close()
  }
  onShow(() => offer.value.questions && close())

  onHide(end)
  listen('tuichuToken', () => {
    end()
    close()
    hasLeftGift.value = false
  })

  /** When no answer comes, coupons that are no longer offered have been taken. */
  async function take(ids: number[], gift_method: '5' | '6', isOffered: () => Promise<boolean | undefined>) {
    const sending = api.takeCoupons({ ids: ids.join(), op: 1, gift_method })
    const isTaken = hasSucceeded(await orArrived(sending, async () => (await isOffered()) === false))
    if (isTaken) {
      close()
      showToast('领取成功')
    }
    return isTaken
  }

  const untilRead = () => new Promise<void>((done) => timeout(done, READING_MS))

  const [takeGift, isTakingGift] = useOneAtATime(async () => {
    const { gift } = offer.value
    if (!(await $user.loginModal())) return close()
    if (!gift?.data?.is_receive) {
      close()
      return openMatching()
    }
    const { experience = [], coupon = [] } = gift.list ?? {}
    const ids = [...experience, ...coupon].map(({ id }) => id)
    const isOffered = async () => {
      const now = (await readGift())?.data
      return now && now.data?.status === 1
    }
    if (!(await take(ids, '5', isOffered))) return
    await untilRead()
    await page.push('pages/module_home/matching/releaseOrder')
  })

  function leaveGift() {
    close()
    hasLeftGift.value = !$user.getToken()
  }

  const idsOf = (coupons: ReturnCoupon[] = []) => coupons.map(({ id }) => id)
  const [takeCoupons, isTakingCoupons] = useOneAtATime(async (isForUse: boolean) => {
    const isOffered = async () => (await readCoupons())?.data?.is_pop
    if (!(await take(idsOf(offer.value.coupons), '6', isOffered)) || !isForUse) return
    await untilRead()
    await page.switchTab('pages/utterance/utterance')
  })

  /** Closes at once: nobody waits until the service has noted the refusal. */
  function refuseCoupons() {
    const ids = idsOf(offer.value.coupons)
    close()
    if (!isTakingCoupons.value) api.takeCoupons({ ids: ids.join(), op: 0, gift_method: '6' })
  }

  // The phone's back button closes an offer in the same way as its cross.
  onBack(() => {
    const { gift, invitation, coupons } = offer.value
    if (isCovered() || !(gift || invitation || coupons)) return false
    if (gift) leaveGift()
    else if (coupons) refuseCoupons()
    else close()
    return true
  })

  return {
    offer,
    close,
    start,
    recommendation,
    hasLeftGift,

    takeGift,
    isTakingGift,
    leaveGift,

    async acceptInvitation() {
      close()
      await openMatching()
    },

    takeCoupons,
    isTakingCoupons,
    refuseCoupons,
  }
}
