import { computed, reactive, ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded, tellFailure } from '@/common/api/success'
import { $store } from '@/common/store'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { connectionId } from '@/common/user/connectionId'
import { matchedCall } from '@/features/matching/matchedCall'
import { toFen } from '@/features/payment/price'
import { showModal, showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { type CallableRoom, hasTerms, isCallPaid, nextMinutePrice } from './terms'
import { usePlaceCall } from './usePlaceCall'

/** One of the ways in which the service lets these two talk. */
const Line = shape({
  type: 'number',
  name: 'text',
  icon: 'text',
  describe: 'text?',
  prompt: 'text?',
  is_select: 'flag',
  show: 'flag',
})
export type Line = Shaped<typeof Line>

const voiceVendors = { 1: 'netease', 2: 'qiniu', 3: 'tencent' } as const
const isVoice = (type?: number): type is keyof typeof voiceVendors => type !== undefined && type in voiceVendors
export const VIDEO_LINE = 4

const TOO_FEW_COINS = [402, 101]

interface Hands {
  /** Asks what has been paid for, and what a minute costs. */
  readTerms(): Promise<unknown>
  /** Leads to the video services of the partner, or says that there are none. */
  orderVideo(): unknown
  /** Shows all that the partner sells, video first. */
  showVideos(): unknown
  onClose(): void
}

/** The box from which a person calls the partner of a conversation, with what the call will cost. */
export function useCallBox(room: CallableRoom, { readTerms, orderVideo, showVideos, onClose }: Hands) {
  const page = usePage()
  const isOpen = ref(false)
  const isRecharging = ref(false)
  const lines = ref<Line[]>()
  const line = computed(() => lines.value?.findLast(({ is_select }) => is_select))
  const placeCall = usePlaceCall(close)
  let hasOrdered = false
  usePageScope().listen('tuichuToken', close)

  /** Who opens the box while the chat still loads need not ask for the terms once more. */
  async function open(terms?: Promise<unknown>) {
    if (isOpen.value) return
    isOpen.value = true
    $store.getWallet()
    const agreed = matchedCall.claim(room.to_userinfo.id)
    await load(terms)
    if (agreed !== undefined && isOpen.value) await call(agreed)
  }

  function close() {
    if (!isOpen.value) return
    isOpen.value = isRecharging.value = false
    onClose()
  }

  const [load, isLoading] = useOneAtATime((terms = readTerms()) => Promise.all([readLines(), terms]))

  /** Tapped while the lines were being read again. */
  let tapped: Line | undefined

  async function readLines() {
    tapped = undefined
    const reply = await api.POSTSYSTEMGETRTC({ mark_id: room.mark_id }, { rtc_list: [Line] })
    if (!reply?.data) return
    lines.value = reply.data.rtc_list ?? []
    const same = lines.value.find(({ type }) => type === tapped?.type)
    if (tapped && same) choose(same)
  }

  function choose(chosen?: Line) {
    tapped = chosen
    for (const one of lines.value ?? []) one.is_select = one === chosen
  }

  const whom = () => ({ partner: room.to_userinfo.id, mark_id: room.mark_id })

  /** `agreed`: the price for a minute that somebody has read elsewhere, and not here. */
  const [call, isCalling] = useOneAtATime(async (agreed?: number | string) => {
    const type = line.value?.type
    if (type === VIDEO_LINE) return room.isVideoOrder ? placeVideoCall() : offerVideo()
    if (!isVoice(type)) return
    const vendor = voiceVendors[type]
    hasOrdered = false
    // The service may have moved to another line.
    const failed = () => vendor === 'tencent' && isOpen.value && readLines()
    const isCalled = await placeCall({ vendor, ...whom(), findOrder: () => findOrder(agreed), failed })
    if (!isCalled && hasOrdered) await rereadTerms()
  })

  /** What was ordered for a call that did not come about is for the next one, as a free first call: nothing is ordered on top. */
  function rereadTerms() {
    room.userCall = undefined
    return readTerms()
  }

  const placeVideoCall = () => placeCall({ vendor: 'netease', isVideo: true, ...whom() })
  const [callVideo] = useOneAtATime(placeVideoCall)

  /** For a user who wants a video service: if they have one that runs, they are offered a call in it first. */
  async function callVideos() {
    if (!room.isVideoOrder) return orderVideo()
    const content = '您在当前老师里有正在进行中的视频类订单，是否需要立即拨打视频通话？'
    if (await showModal({ title: '温馨提示', content, confirmText: '拨打视频' })) await callVideo()
  }

  async function findOrder(agreed?: number | string) {
    const hasSeenTerms = hasTerms(room)
    if (!hasSeenTerms) await readTerms()
    if (!hasTerms(room)) return void tellFailure(null)
    if (isCallPaid(room)) return room.userCall?.order_id ?? ''
    // The price stands there only now: the next tap agrees to it.
    if (agreed === undefined) return hasSeenTerms ? orderMinutes() : undefined
    return toFen(nextMinutePrice(room)) > toFen(agreed) ? tellNewPrice() : orderMinutes()
  }

  async function orderMinutes() {
    const { userinfo, to_userinfo, mark_id, callInfo } = room
    const fields = {
      teacher_id: to_userinfo.identity_id ? to_userinfo.id : userinfo.id,
      mark_id,
      service_id: callInfo?.services_id ?? '',
      coupons_id: '' as const,
      client_id: connectionId(),
      client_type: $user.message_type,
    }
    // The box may have stood open while the price was changed.
    const [reply] = await Promise.all([api.POSTORDERCREATE(fields, { order_id: 'text' }), readTerms()])
    if (reply && TOO_FEW_COINS.includes(reply.code)) return void offerCoins(reply.msg)
    // It may have been made although nothing was heard: a free first call is not paid for at the next tap.
    hasOrdered = reply === null || (reply && reply.code === 1)
    if (!hasSucceeded(reply)) return
    // With the order a free first call is used up: then a price stands there that is not for this call.
    if (!callInfo?.is_order_frist && toFen(room.callInfo?.price) > toFen(callInfo?.price)) return tellNewPrice()
    if (!reply.data.order_id) showToast('订单参数错误')
    return reply.data.order_id || undefined
  }

  const tellNewPrice = () => void showToast('通话价格有更新，请确认后再拨打')

  async function offerCoins(content: string) {
    if (await page.showModal({ title: '温馨提示', content, confirmText: '前往充值' })) isRecharging.value = true
  }

  function onRecharged() {
    choose(lines.value?.[0])
    isRecharging.value = false
    return $store.getWallet()
  }

  async function offerVideo() {
    const content = '您未购买视频服务，无法进行视频通话。是否前往下单？'
    const isWanted = await showModal({ title: '温馨提示', content, confirmText: '前往下单' })
    if (isWanted) goToOrder()
    else if (isWanted === false) close()
  }

  function goToOrder() {
    close()
    showVideos()
  }

  return reactive({
    ...{ room, isOpen, isRecharging, lines, line, isLoading, isCalling },
    hasTerms: computed(() => hasTerms(room)),
    ...{ open, close, load, choose, call, callVideo, callVideos, goToOrder, onRecharged },
  })
}

export type CallBox = ReturnType<typeof useCallBox>
