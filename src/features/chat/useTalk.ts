import { computed, ref, watch } from 'vue'
import { api } from '@/common/api'
import { $store } from '@/common/store'
import { mayPickPictures } from '@/common/tools/permissions'
import { lastOfBurst } from '@/common/use/lastOfBurst'
import { leavePage } from '@/common/use/leavePage'
import { newestQuestion } from '@/common/use/newest'
import { together } from '@/common/use/together'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { nobody } from '@/common/user/types'
import { choosePictures } from '@/platform/device/pictures'
import { events } from '@/platform/events'
import { onLoad, onShow, onUnload, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { readPath } from './path'
import type { Reach } from './room'
import { useComposer } from './useComposer'
import { useMessageActions } from './useMessageActions'
import { useMessages } from './useMessages'
import type { OpenRoom } from './useRoom'
import type { SavingHands } from './useSaving'

/** So much longer after each failure. */
const RETRY_MS = 2000
const MESSAGES_TAB = 'pages/recommended/recommended'

/** What a conversation has beyond its messages, and how it differs from others. */
interface Hands extends Pick<SavingHands, 'origin' | 'folders'> {
  toBottom(reach?: Reach): void
  /** For a chat in which people read back. */
  isAtEnd?(): boolean
  /** 1 when the chat was opened from the list of visitors. */
  isVisitor?(): 0 | 1
  /** Each reads a part of what stands around the messages, and gives null when nothing was heard. */
  parts: (() => Promise<unknown>)[]
  readRecord?(): unknown
  readOrders?(): unknown
  /** The service has told who the partner is. */
  onPartner?(): void
  /** The messages stand there, at the opening and at each show; `around` is still being read. */
  onShown?(around: Promise<unknown>): void
  /** All of it stands there, for the first time on this way in. */
  onOpened?(): void
  onSaved?(isSaved: boolean): void
  /** Where the person goes who does not want to sign in. */
  leave?(): unknown
  canReport?: boolean
}

interface Conversation {
  room: OpenRoom
  enter(mark_id: string, ids: number[]): void
  loadPartner(): Promise<boolean>
}

/** One conversation from opening its page to closing it, whoever the partner is. */
export function useTalk({ room, enter, loadPartner }: Conversation, hands: Hands) {
  const { toBottom, isAtEnd, leave = leavePage } = hands
  const readRecord = orAll(hands.readRecord)
  const readOrders = orAll(hands.readOrders)
  const page = usePage<'pages/module_utterance/chat' | 'pages/module_utterance/chat_kefu'>()
  const scope = usePageScope()
  const state = ref<'loading' | 'ready' | 'failed' | 'offline'>('loading')

  const isSeen = () => page.visible.value
  const messages = useMessages(room, { toBottom, isAtEnd, isSeen, readRecord, readOrders })
  const { list, readChanges, readNews } = messages
  const { origin, folders } = hands
  const composer = useComposer(room, { list, toBottom, readNews, origin, folders, onSaved })
  const actions = useMessageActions(room, { list, composer, readChanges, canReport: hands.canReport })

  function onSaved(isSaved: boolean) {
    hands.onSaved?.(isSaved)
    // Whoever has left may be back already, on another page of this chat.
    if (isSaved && !pages.stack.some(({ id }) => id === page.id)) events.emit('initChat', {})
  }

  /** All parts around the messages have been here: nothing more will move in among them. */
  const isWhole = ref(false)

  /** What the page's address says of the conversation, or what a payment has led back to. */
  let segments: string[] = []
  let opening: Promise<void> | undefined
  /** The page beneath, where leaving leads. */
  let beneath: number | undefined
  /** The log-in page lies over this chat, or has done so. */
  let isSignInOffered = false
  let hasShown = false

  onLoad(({ param = '' }) => {
    segments = readPath(param)
    beneath = pages.stack.at(-2)?.id
    if ($user.token) begin()
  })

  onShow(() => {
    namePartner()
    $user.setScreenShotEnable(false)
    if (!$user.isConnected) return
    $user.determineGetsystem()
    if (!$user.token) return offerSignIn()
    isSignInOffered = false
    if (!opening || hasShown) refresh()
    hasShown = true
  })

  /** A person who comes back from the log-in page without signing in leaves the chat, too. */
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

  // Another person may sign in next. The log-in page is opened by whatever has ended the session, not by this chat.
  scope.listen('tuichuToken', () => {
    enterRoom('')
    // It ends without a chat: whoever is back before that begins anew.
    opening = undefined
    isSignInOffered = true
  })
  scope.listen('UserChat', (frame) => {
    if (page.isTop()) messages.handleFrame(frame)
  })
  for (const event of ['initChat', 'module_utterance_chat_refresh'] as const) scope.listen(event, refreshOnTop)
  // No frame tells of messages that came in while the connection was down.
  watch(
    () => $store.client_id,
    () => {
      if (!page.visible.value || !$user.token) return
      if (state.value !== 'ready') return opening ? readChanges() : begin()
      readRecord()
      readOrders()
      readChanges()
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
    hands.onPartner?.()
    const around = readAround()
    await isListed
    // Without its messages a chat looks as if all had been deleted.
    if (!messages.hasLoaded()) return fail()
    state.value = 'ready'
    hands.onShown?.(around)
    await around
    hands.onOpened?.()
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
      isWhole.value = false
      Object.assign(composer, { quotedMessage: undefined, isQuoting: false })
    }
    enter(mark_id, people)
  }

  /** Opens the conversation at the service and asks for all that stands around its messages. */
  async function readAround() {
    const { mark_id, userinfo, to_userinfo } = room
    const people = { tid: userinfo.id, fid: to_userinfo.id }
    await api.POSTCHATINDEXV({ ...people, mark: mark_id, mark_id, is_visitor: hands.isVisitor?.() ?? 0 })
    await readParts(hands.parts)
  }

  /** What did not come follows by itself: without it nobody can call, say, or see what a call costs. */
  const [readParts] = newestQuestion(async (isNewest, parts: Hands['parts'], tries: number = 1): Promise<void> => {
    const { mark_id } = room
    const answers = await Promise.all(parts.map((read) => read()))
    const missing = parts.filter((_, place) => answers[place] === null)
    if (mark_id !== room.mark_id) return
    isWhole.value ||= !missing.length
    if (!missing.length) return
    scope.timeout(() => {
      if (isNewest() && page.visible.value && mark_id === room.mark_id) readParts(missing, tries + 1)
    }, RETRY_MS * tries)
  })

  /** For what frames tell of. When nothing is heard of it, all is read once more: what runs and is paid for must be seen. */
  function orAll(read?: () => unknown) {
    return async () => {
      if ((await read?.()) === null) refreshSoon()
    }
  }
  const refreshSoon = lastOfBurst(RETRY_MS, refreshOnTop)

  const refresh = together(async () => {
    // The messages that are on their way may be older than the reason to read them.
    if (opening) return readChanges()
    if (state.value !== 'ready') return begin()
    const around = readAround()
    hands.onShown?.(around)
    await Promise.all([around, readChanges()])
  })

  /** Whoever has been signed out meanwhile has left the conversation. */
  function refreshOnTop() {
    if (page.isTop() && $user.token) refresh()
  }

  /** From now on the socket's frames of this conversation reach the page, unless another chat lies over it. */
  function namePartner() {
    const { id, nickname, headimg } = room.to_userinfo
    if (id && page.visible.value) $user.CurrentToUser = { userid: id, username: nickname, userpic: headimg }
  }

  return {
    state,
    isWhole,
    /** Own words stand there at once, also before all others. */
    shownState: computed(() => (state.value === 'loading' && list.entries.at(-1)?.liveSince ? 'ready' : state.value)),
    list,
    gapBefore: messages.gapBefore,
    older: messages.older,
    composer,
    actions,
    begin,
    reopen,
    refreshOnTop,
    readChanges,
    path: () => segments,

    async sendPictures() {
      if (await mayPickPictures()) composer.sendPictures(await choosePictures())
    },
  }
}
