import { reactive, ref, watch } from 'vue'
import { api } from '@/common/api'
import { $store } from '@/common/store'
import { together } from '@/common/use/together'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { nobody } from '@/common/user/types'
import { isCallPaid } from '@/features/calls/terms'
import { useCallBox } from '@/features/calls/useCallBox'
import { Layer } from '@/features/chat/openChat'
import { readPath } from '@/features/chat/path'
import type { Reach } from '@/features/chat/room'
import { useComposer } from '@/features/chat/useComposer'
import { useMessageActions } from '@/features/chat/useMessageActions'
import { useMessages } from '@/features/chat/useMessages'
import { matchedCall } from '@/features/matching/matchedCall'
import { onBack, onLoad, onShow, onUnload, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { useConversation } from './useConversation'
import { useSales } from './useSales'

const MESSAGES_TAB = 'pages/recommended/recommended'

/** One conversation from opening its page to closing it. */
export function useChat({ toBottom }: { toBottom(reach?: Reach): void }) {
  const page = usePage()
  const scope = usePageScope()
  const conversation = useConversation()
  const { room, enter, loadPartner, readRecord, readOrders, readPrice, readFigures, readPhrases } = conversation
  const state = ref<'loading' | 'ready' | 'failed' | 'offline'>('loading')
  /** The own account does not follow the service's official account. */
  const asksToFollow = ref(false)

  const messages = useMessages(room, { toBottom, isSeen: () => page.visible.value, readRecord, readOrders })
  const { list, gapBefore, readChanges, readNews } = messages
  const composer = useComposer(room, { list, toBottom, readNews, origin, onSaved })
  const actions = useMessageActions(room, { list, composer, readChanges })
  const sales = useSales(room, { sendOrder: composer.sendOrder })
  const callBox = useCallBox(room, {
    readTerms: () => Promise.all([readOrders(), readPrice()]),
    orderVideo: sales.orderVideo,
    onClose() {
      layer = Layer.Text
    },
  })

  let segments: string[] = []
  let opening: Promise<void> | undefined
  /** The page beneath, where leaving leads. */
  let beneath: number | undefined
  /** The log-in page lies over this chat, or has done so. */
  let isSignInOffered = false
  /** How the chat was entered, until the call box that it opened has been closed. */
  let layer = Number(page.query.layer)
  /** Who opens the chat for a service finds it chosen, once. */
  let { servicestype } = page.query

  onLoad(({ param = '' }) => {
    segments = readPath(param)
    beneath = pages.stack.at(-2)?.id
    if ($user.token) begin()
  })

  onShow(() => {
    namePartner()
    $user.setScreenShotEnable(false)
    storage.remove('order_sn')
    storage.remove('pay_list_id')
    if (!$user.isConnected) return
    $user.determineGetsystem()
    if (!$user.token) return offerSignIn()
    isSignInOffered = false
    getFocus()
    if (state.value === 'ready') $store.getWallet()
    refresh()
    returnFromPayment()
  })

  /** Who comes back from there still signed out is let go, not led there again and again. */
  function offerSignIn() {
    if (isSignInOffered) return leave()
    isSignInOffered = true
    $user.loginModal()
  }

  onUnload(() => {
    messages.stop()
    $user.setScreenShotEnable(true)
    $user.CurrentToUser = nobody()
    if (page.query.recommended) setTimeout(() => pages.top?.id === beneath && pages.switchTab(MESSAGES_TAB))
  })

  onBack(() => {
    const isPaid = segments[5] === '1'
    const isBuying = sales.picker.isOpen && !room.userinfo.identity_id && !isPaid
    if (isBuying && !sales.picker.isAskedToStay) sales.picker.isAskedToStay = true
    else leave()
    return true
  })

  /** The one way out, whatever has been bought. */
  function leave() {
    if (pages.stack.length === 1) pages.switchTab(MESSAGES_TAB)
    else pages.back(matchedCall.leaveChat())
  }

  // Whoever signs in next may be somebody else. Who ends a session offers the log-in.
  scope.listen('tuichuToken', () => {
    sales.picker.close()
    enterRoom('')
    isSignInOffered = true
  })
  scope.listen('UserChat', (frame) => {
    if (page.isTop()) messages.handleFrame(frame)
  })
  for (const event of ['initChat', 'initChatyhq', 'module_utterance_chat_refresh'] as const) {
    scope.listen(event, () => {
      if (page.isTop()) refresh()
    })
  }
  // A call that somebody was about to buy has been paid for already.
  scope.listen('checkOrder_order_type', ({ mark_id }) => {
    if (page.isTop() && String(mark_id) === room.mark_id) callBox.open()
  })
  for (const event of ['initChatPay', 'initChatPay2'] as const) {
    scope.listen(event, (path) => {
      const paid = readPath(path)
      if (paid[4] !== room.mark_id) return
      reopen(paid)
      scope.timeout(toBottom, 1000)
    })
  }
  // What arrived while the connection was down is told by nobody.
  watch(
    () => $store.client_id,
    () => {
      if (!page.visible.value || !$user.token) return
      if (state.value === 'ready') readChanges()
      else begin()
    },
  )

  /** Opens the conversation that the page's path names. Who asks meanwhile waits for the same opening. */
  function begin() {
    opening ??= open().finally(() => {
      opening = undefined
    })
    return opening
  }

  /** The chat stays in sight while it is opened anew. */
  async function reopen(path: string[]) {
    if (opening) await opening
    segments = path
    await begin()
  }

  async function open() {
    const [, , ownId, partnerId, mark_id = ''] = segments
    if (state.value !== 'ready' || mark_id !== room.mark_id) enterRoom(mark_id, [Number(ownId), Number(partnerId)])
    if (!mark_id) return fail()
    namePartner()
    const isListed = readChanges()
    const hasPartner = await loadPartner()
    // Signed out meanwhile.
    if (room.mark_id !== mark_id) return
    if (!hasPartner) return fail()
    namePartner()
    page.title.value = `${room.to_userinfo.nickname}咨询室-Velqa`
    $user.createUserPath(page.path, mark_id)
    const isOpened = getInfo()
    await isListed
    // Without its messages a chat looks as if all had been deleted.
    if (!messages.hasLoaded()) return fail()
    state.value = 'ready'
    if (layer === Layer.Call) openCallBox(isOpened)
    else if (servicestype && page.isTop()) sales.picker.open({ servicestype })
    servicestype = ''
    await isOpened
    const [, , , , , isPaid, kind] = segments
    if (isPaid === '1' && kind === '1' && isCallPaid(room)) openCallBox()
    // The service may have greeted somebody who comes for the first time.
    if (!list.entries.length) await readChanges()
  }

  /** What is in sight already stays there. */
  function fail() {
    if (state.value === 'loading') state.value = $user.isConnected ? 'failed' : 'offline'
  }

  /** Nothing of another conversation stays on the screen. */
  function enterRoom(mark_id: string, people: number[] = []) {
    state.value = 'loading'
    if (mark_id !== room.mark_id) {
      messages.clear()
      Object.assign(composer, { quotedMessage: undefined, isQuoting: false })
    }
    enter(mark_id, people)
  }

  /** Opens the conversation at the service and asks for all that stands around its messages. */
  async function getInfo() {
    const { mark_id, userinfo, to_userinfo } = room
    await api.POSTCHATINDEXV({
      tid: userinfo.id,
      fid: to_userinfo.id,
      mark: mark_id,
      mark_id,
      is_visitor: cameFrom(Layer.Visitors),
    })
    await Promise.all([readOrders(), readPrice(), readRecord(), readPhrases(), readFigures()])
  }

  const refresh = together(async () => {
    if (state.value !== 'ready' || opening) return begin()
    const info = getInfo()
    if (layer === Layer.Call) openCallBox(info)
    await Promise.all([info, readChanges()])
  })

  /** `info`: what is being read already. */
  function openCallBox(info?: Promise<unknown>) {
    if (page.isTop()) callBox.open(info)
  }

  /** From now on the socket's frames of this conversation reach the page, unless another chat lies over it. */
  function namePartner() {
    const { id, nickname, headimg } = room.to_userinfo
    if (id && page.visible.value) $user.CurrentToUser = { userid: id, username: nickname, userpic: headimg }
  }

  async function getFocus() {
    const reply = await api.POSTEXAMWXS({ id: $user.userinfo.id }, { subscribe: 'number' })
    if (reply && reply.data?.subscribe === 0) asksToFollow.value = true
  }

  /** A browser leaves the app to pay, and comes back to whichever chat is open. */
  function returnFromPayment() {
    const path = storage.get('pay_chat_success')
    if (!path) return
    storage.remove('pay_chat_success')
    scope.timeout(() => reopen(readPath(path)), 1000)
  }

  const cameFrom = (place: number) => (layer === place ? 1 : 0)

  function origin() {
    return {
      is_visitor_page: cameFrom(Layer.Visitors),
      is_help_page: cameFrom(Layer.HelpList),
      is_home_page: cameFrom(Layer.HelpHome),
      source: storage.get('qssetupSource') ? 'baidu_agent' : undefined,
    } as const
  }

  function onSaved(isSaved: boolean) {
    if (isSaved && layer === Layer.HelpList && storage.get('helpPage_id')) storage.set('helpPage_send', 1)
    const isOrdered = Number(room.textOrder.endsAt) > 0
    if (room.userinfo.reduce_chat && !isOrdered) readRecord()
  }

  const openHistory = () => pages.push('pages/module_utterance/chatHistory', { param: segments.join('/') })

  return reactive({
    room,
    state,
    asksToFollow,
    list,
    gapBefore,
    composer,
    actions,
    sales,
    callBox,
    leave,
    begin,
    readChanges,
    openHistory,
  })
}
