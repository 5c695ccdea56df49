import { watch } from 'vue'
import { hasSucceeded } from '@/common/api/success'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { $user } from '@/common/user'
import { showLoading } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'

/** How a chat is entered, or from where when the service wants to know. */
export const Layer = {
  Text: 1,
  /** The call box opens at once. */
  Call: 2,
  Visitors: 3,
  HelpList: 4,
  HelpHome: 5,
} as const

interface Entry {
  layer?: number
  /** 1 when the listener was proposed for the person's own problem: the chat then leads on to the messages. */
  recommended?: 1 | ''
  /** Opens the list of services at this kind. */
  servicestype?: number | string
  /** Where the two met, as the service counts it. */
  channel?: number
  /** The page for the talk, where it is not the usual one. */
  page?: 'pages/module_utterance/chat' | 'pages/module_utterance/chat_kefu'
  /** The chat takes the place of the present page. */
  replaces?: boolean
  /** Asked in place of the usual check: a request whose reply names the chat too. */
  ask?(): ReturnType<typeof $user.chatVerify>
}

const SLOW_MS = 500

/**
 * Asks the service whether the two may talk, and opens their chat. False when it did not open: the person is told why,
 * or is at the log-in page. One at a time in the whole app, and never over a page that came in between.
 */
export const [openChat] = useOneAtATime(
  async (
    partnerId: number | string,
    { channel, page = 'pages/module_utterance/chat', replaces, ask, ...query }: Entry = {},
  ) => {
    const stopWaiting = showLoadingLate()
    const reply = await whileOnPage(ask ? ask() : $user.chatVerify(partnerId, channel)).finally(stopWaiting)
    if (reply === undefined) return false
    if (reply && reply.code === -1) {
      await pages.push('pages/login/login')
      return false
    }
    if (!hasSucceeded(reply) || !reply.data?.url) return false
    const go = replaces ? pages.replace : pages.push
    return go(page, { param: reply.data.url, ...query })
  },
)

/** The layer for a listener's card: a call where minutes are sold; colleagues write, unless one asks a supervisor. */
export function layerOf(
  card: { isMinuteCall?: boolean | number; identity?: number },
  { identity_id = 0, teacher_type = 0 }: { identity_id?: number; teacher_type?: number },
) {
  const isSupervisor = teacher_type === 4
  const isColleague = identity_id >= 1 && (isSupervisor || (card.identity ?? 0) < 4)
  return card.isMinuteCall && !isColleague ? Layer.Call : Layer.Text
}

/** Nothing as soon as the person leaves the page: the next page must not wait for a slow answer. */
function whileOnPage<Answer>(answer: Promise<Answer>) {
  let stop = () => {}
  const hasLeft = new Promise<void>((resolve) => {
    stop = watch(
      () => pages.top?.id,
      () => resolve(),
      { flush: 'sync' },
    )
  })
  return Promise.race([answer, hasLeft]).finally(stop)
}

/** On a quick network the chat is there before anybody has to wait. */
function showLoadingLate() {
  let stop = () => {}
  const timer = setTimeout(() => {
    stop = showLoading('正在打开聊天')
  }, SLOW_MS)
  return () => {
    clearTimeout(timer)
    stop()
  }
}
