import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { $store } from '@/common/store'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { isCallPaid } from '@/features/calls/box/terms'
import { useCallBox } from '@/features/calls/box/useCallBox'
import { Layer } from '@/features/chat/openChat'
import { readPath } from '@/features/chat/path'
import type { Reach } from '@/features/chat/room'
import { useTalk } from '@/features/chat/useTalk'
import { matchedCall } from '@/features/matching/matchedCall'
import { onBack, onShow, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { useConversation } from './useConversation'
import { useSales } from './useSales'

/** The talk with a listener, and all that one can buy, give and call there. */
export function useChat({ toBottom }: { toBottom(reach?: Reach): void }) {
  const page = usePage<'pages/module_utterance/chat'>()
  const scope = usePageScope()
  const conversation = useConversation()
  const { room, relation, readRecord, readOrders, readPrice, readFigures, readPhrases } = conversation
  /** The own account does not follow the service's official account. */
  const asksToFollow = ref(false)

  /** The call box to which this page has led was closed, perhaps before a reload. */
  let isCallOver = storage.get('window_call_closed') === page.id
  /** How the chat was entered, until then. */
  let layer = isCallOver ? Layer.Text : Number(page.query.layer)
  /** A user who has opened the chat for a certain service finds it chosen, the first time. */
  let { servicestype } = page.query

  // Before all that may lie over the chat: that is closed first.
  onBack(() => {
    const isBuying = sales.picker.isOpen && !room.userinfo.identity_id
    if (isBuying && !sales.picker.isAskedToStay) sales.picker.isAskedToStay = true
    else leave()
    return true
  })

  const talk = useTalk(conversation, {
    toBottom,
    origin,
    onSaved,
    leave,
    readRecord,
    readOrders,
    parts: [readOrders, readPrice, readRecord, readPhrases, readFigures],
    isVisitor: () => cameFrom(Layer.Visitors),
    onPartner() {
      page.title.value = `${room.to_userinfo.nickname}咨询室-Velqa`
      $user.createUserPath(page.path, room.mark_id)
    },
    onShown(around) {
      if (layer === Layer.Call) openCallBox(around)
      else if (servicestype && page.isTop()) sales.picker.open({ servicestype })
      servicestype = ''
    },
    onOpened() {
      const [, , , , , isPaid, kind] = talk.path()
      if (isPaid === '1' && kind === '1' && isCallPaid(room) && !isCallOver) openCallBox()
    },
  })
  const sales = useSales(room, { sendOrder: talk.composer.sendOrder })
  const callBox = useCallBox(room, {
    readTerms: () => Promise.all([readOrders(), readPrice()]),
    orderVideo: sales.orderVideo,
    showVideos: sales.showVideos,
    onClose() {
      layer = Layer.Text
      isCallOver = true
      storage.set('window_call_closed', page.id)
    },
  })

  onShow(() => {
    storage.remove('order_sn')
    storage.remove('pay_list_id')
    if (!$user.isConnected || !$user.token) return
    getFocus()
    if (talk.state.value === 'ready') $store.getWallet()
    returnFromPayment()
  })

  /** The one way out, whatever has been bought. */
  function leave() {
    const count = matchedCall.leaveChat()
    // From a proposed listener the page beneath leads on to the messages. After a matched call it closes, too.
    const leadsOn = count > 1 && page.query.recommended
    if (pages.stack.length === 1 || leadsOn) pages.switchTab('pages/recommended/recommended')
    else pages.back(count)
  }

  scope.listen('tuichuToken', () => sales.picker.close())
  scope.listen('initChatyhq', talk.refreshOnTop)
  // A call that somebody was about to buy has been paid for already.
  scope.listen('checkOrder_order_type', ({ mark_id }) => {
    if (page.isTop() && String(mark_id) === room.mark_id) callBox.open()
  })
  for (const event of ['initChatPay', 'initChatPay2'] as const) scope.listen(event, returnFromPayment)

  /** `info`: what is being read already. */
  function openCallBox(info?: Promise<unknown>) {
    if (page.isTop()) callBox.open(info)
  }

  async function getFocus() {
    const reply = await api.POSTEXAMWXS({ id: $user.userinfo.id }, { subscribe: 'number' })
    if (reply && reply.data?.subscribe === 0) asksToFollow.value = true
  }

  /** Opens the chat anew, with what has just been paid in it. */
  function returnFromPayment(path = storage.get('pay_chat_success') ?? '') {
    storage.remove('pay_chat_success')
    const paid = readPath(path)
    if (paid[4] !== room.mark_id) return
    isCallOver = false
    talk.reopen(paid)
    scope.timeout(toBottom, 1000)
  }

  function cameFrom(place: number) {
    return layer === place ? 1 : 0
  }

  function origin() {
    return {
      is_visitor_page: cameFrom(Layer.Visitors),
      is_help_page: cameFrom(Layer.HelpList),
      is_home_page: cameFrom(Layer.HelpHome),
      source: storage.get('qssetupSource') ? 'baidu_agent' : undefined,
    } as const
  }

  function onSaved(isSaved: boolean) {
    const isFromHelpList = layer === Layer.HelpList && Number(storage.get('helpPage_id')) === room.to_userinfo.id
    if (isSaved && isFromHelpList) storage.set('helpPage_send', 1)
    const isOrdered = Number(room.textOrder.endsAt) > 0
    if (room.userinfo.reduce_chat && !isOrdered) readRecord()
  }

  const openHistory = () => pages.push('pages/module_utterance/chatHistory', { param: talk.path().join('/') })

  return reactive({ ...talk, room, relation, asksToFollow, sales, callBox, leave, openHistory })
}
