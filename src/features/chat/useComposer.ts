import { computed, reactive, ref, watch } from 'vue'
import { TOOLS } from '@/common/tools'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { type Picture, pictureSize } from '@/platform/device/pictures'
import type { Recording } from '@/platform/device/recorder'
import { notice, showModal, showToast } from '@/platform/messages'
import { openDraft } from './draft'
import { Kind } from './kinds'
import { keepLocalCopy } from './media'
import { type ChatMessage, type OrderCard, quoteOf } from './message'
import type { MessageList } from './messageList'
import type { Reach, Room } from './room'
import { type Outgoing, type SavingHands, useSaving, watchRoom } from './useSaving'

export const MAX_TEXT_LENGTH = 200
const KAOMOJI = '(>﹏<)'
/** The same card once more within this time is a slip of the finger. */
const SAME_CARD_S = 10
/** So long a text may wait for the news that it has been said already. */
const DOUBT_MS = 3000

interface Hands extends SavingHands {
  list: MessageList
  toBottom(reach?: Reach): void
}

interface OwnPicture extends Picture {
  size: { width: number; height: number }
  /** Where the service keeps it, once it is there. */
  path?: string
}

/** Turns what a person writes, says or picks into messages: shown at once, saved, then announced to the partner's open chat. */
export function useComposer(room: Room, { list, toBottom, ...hands }: Hands) {
  const draft = computed(() => openDraft(room.mark_id))
  const quotedMessage = ref<ChatMessage>()
  const isQuoting = ref(false)
  /** The button to speak stands in the place of the input. */
  const isVoice = ref(false)
  const { uploadFile, saveMessage } = useSaving(room, () => quotedMessage.value?.mid, hands)
  const outbox = reactive<OwnPicture[]>([])
  /** Own pictures until they stand in the list, where the service puts them. */
  const sendingPictures = computed(() =>
    outbox.filter(({ path }) => !path || !list.entries.some(({ urlcode }) => urlcode === path)),
  )

  const draftText = computed({
    get: () => draft.value.text,
    set(text) {
      draft.value.text = text === KAOMOJI ? '' : text.replaceAll(KAOMOJI, ' ')
    },
  })

  // A message that its author recalls can no longer be quoted.
  watch(
    () => quotedMessage.value?.withdrawal_status,
    (isRecalled) => {
      if (isRecalled) quotedMessage.value = undefined
    },
    { flush: 'sync' },
  )

  // A text whose reply never came may turn up among the messages, or come back when it stands there already.
  watch([() => list.entries.length, () => draft.value.isInDoubt()], dropSaid)
  function dropSaid() {
    for (const { mid, isMy, urlcode = '' } of list.entries) if (isMy) draft.value.drop(Number(mid), urlcode)
  }

  /** What has come back may have been saved, and only the reply lost: then it leaves the input, and is not said twice. */
  const [clearDoubt, isClearing] = useOneAtATime(async () => {
    await Promise.race([hands.readNews(), new Promise((go) => setTimeout(go, DOUBT_MS))])
    dropSaid()
  })

  async function sendText() {
    if (isClearing.value) return
    const isSameRoom = watchRoom(room)
    if (draft.value.isInDoubt()) await clearDoubt()
    if (!isSameRoom()) return
    const text = draftText.value.trim()
    const texts = splitText(text)
    if (room.userinfo.identity_id === 0 && texts.some(({ length }) => length > MAX_TEXT_LENGTH)) {
      return showToast(`超出最大字数${MAX_TEXT_LENGTH}限制`)
    }
    if (!text) {
      draftText.value = ''
      return
    }
    await Promise.all(texts.map(sendOne))
  }

  async function sendOne(text: string) {
    draftText.value = text
    const settle = draft.value.take(list.newest() || (list.isSilent() ? 0 : undefined))
    const quote = isQuoting.value ? quotedMessage.value : undefined
    const type = quote ? Kind.Quote : Kind.Text
    isQuoting.value = false
    const isSent = await sendLine(TOOLS.utf16toEntities(text), type, quote)
    if (!isSent && quote && !isQuoting.value) isQuoting.value = true
    settle(isSent)
  }

  /** A phrase that was written before, as it stands. */
  const sendPhrase = (phrase: { content: string }) => sendLine(phrase.content, Kind.Text)

  async function sendLine(conten: string, type: number, quote?: ChatMessage) {
    const key = addOwn(conten, type, { quote_content: quote && quoteOf(quote) })
    return sendPending(key, { type, conten, frame: 'text' })
  }

  /** A service of one's own, for the partner to pay. */
  async function sendOrder(card: OrderCard) {
    const conten = encodeURIComponent(JSON.stringify(card))
    const last = list.entries.at(-1)
    if (last?.urlcode === conten && Date.now() / 1000 - last.timestamp <= SAME_CARD_S) {
      return showToast('请勿频繁发送相同内容')
    }
    await sendPending(addOwn(conten, Kind.Order, {}), { type: Kind.Order, conten, frame: 'order' })
  }

  async function sendVoice({ file, duration }: Recording): Promise<void> {
    const earlier = notice.value
    const isSameRoom = watchRoom(room)
    const local = URL.createObjectURL(file)
    const key = addOwn(local, Kind.Voice, { duration })
    const uploaded = await uploadFile(file, 'im')
    if (uploaded) keepLocalCopy(uploaded.url, local)
    const message = { type: Kind.Voice, conten: uploaded?.url ?? '', frame: 'voice', voice_time: duration } as const
    const isSent = uploaded !== undefined && (await sendPending(key, message))
    if (!uploaded) list.removePending(key)
    if (isSent || !isSameRoom()) return
    const reason = toldSince(earlier)
    // The question says it.
    if (reason) notice.value = undefined
    const isWanted = await showModal({
      title: '语音发送失败',
      content: `${reason ?? '网络好像不太稳定'}\n要再发一次吗？`,
      confirmText: '重新发送',
    })
    if (!isWanted || !isSameRoom()) return
    // Only the reply may have been lost.
    if (uploaded) await hands.readNews()
    const isThere = uploaded && list.entries.some(({ urlcode }) => urlcode === uploaded.url)
    if (!isThere) await sendVoice({ file, duration })
  }

  /** Each on its own: they enter the list in the order in which the service confirms them. */
  const sendPictures = (pictures: Picture[]) => Promise.all(pictures.map(sendPicture))

  async function sendPicture(picture: Picture) {
    const size = await pictureSize(picture.url).catch(() => undefined)
    if (!size) return showToast('读取文件失败')
    outbox.push({ ...picture, size })
    const sending = outbox[outbox.length - 1]
    toBottom()
    const earlier = notice.value
    const isSent = await uploadImg(sending)
    outbox.splice(outbox.indexOf(sending), 1)
    if (!isSent && !toldSince(earlier)) showToast('图片发送失败，请重试')
  }

  async function uploadImg(sending: OwnPicture) {
    const uploaded = await uploadFile(sending.file, 'img')
    if (!uploaded) return false
    const { url, is_violation } = uploaded
    const path = url.includes('http') || url.startsWith('/') ? url : `/${url}`
    keepLocalCopy(path, sending.url, sending.size)
    sending.path = path
    const findEntry = () => list.entries.find(({ urlcode }) => urlcode === path)
    const saved = await saveMessage({ type: Kind.Picture, conten: path, frame: 'img', is_violation }, findEntry)
    if (saved && !findEntry()) await hands.readNews()
    return saved !== undefined
  }

  function addOwn(content: string, type: number, more: Pick<Partial<ChatMessage>, 'quote_content' | 'duration'>) {
    const key = list.addPending({ type, content, timestamp: Math.round(Date.now() / 1000), ...more })
    toBottom()
    return key
  }

  /** False when it was not sent: then it is gone from the list, and the person has been told. */
  async function sendPending(key: number, message: Outgoing) {
    const earlier = notice.value
    list.rename(key, message.conten)
    const saved = await saveMessage(message, () => list.find(key))
    if (saved) {
      list.complete(key, saved)
      return true
    }
    list.removePending(key)
    // Without a room the session has ended, and the log-in is about to open.
    if (room.mark_id && message.frame !== 'voice' && !toldSince(earlier)) showToast('发送失败，请检查网络')
    return false
  }

  return reactive({
    /** Words need a conversation that they belong to. The end of a session takes it away. */
    canWrite: computed(() => room.mark_id !== ''),
    draftText,
    quotedMessage,
    isQuoting,
    isVoice,
    sendingPictures,
    sendText,
    sendPhrase,
    sendOrder,
    sendVoice,
    sendPictures,
  })
}

/**
 * Nobody can type more than the limit, but several texts may have come back from a dead network: they go out as
 * messages that fit, cut between the lines.
 */
function splitText(text: string) {
  const texts: string[] = []
  for (const line of text.split('\n')) {
    const joined = [...texts.slice(-1), line].join('\n')
    if (joined.length <= MAX_TEXT_LENGTH) texts.splice(-1, 1, joined)
    else texts.push(line)
  }
  return texts.filter((part) => part.trim())
}

/** What the service itself has said since then. */
function toldSince(earlier: typeof notice.value) {
  if (notice.value !== earlier && notice.value?.kind === 'toast') return notice.value.title
}
