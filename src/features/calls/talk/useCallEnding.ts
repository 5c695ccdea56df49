import { ref } from 'vue'
import { usePageScope } from '@/common/use/usePageScope'
import { events } from '@/platform/events'
import { showModal, showToast } from '@/platform/messages'
import { onShow, onTyped, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'

const LEAVE_MS = 1000

interface Hands {
  /** 2: sound or pictures could not begin. */
  tellService(reason: 0 | 2): unknown
  /** Runs once, whatever ends the call. */
  tearDown(): void
}

/** Every way out of a call. Several may meet: the first counts, and says why. */
export function useCallEnding({ tellService, tearDown }: Hands) {
  const page = usePage()
  const isOver = ref(false)
  let isLeaving = false

  /** The person hangs up, or cannot be heard. They are out at once, whatever the service says: nobody overhears them. */
  function hangUp(text: string, reason: 0 | 2 = 0) {
    if (isOver.value) return
    tellService(reason)
    end(text)
  }

  /**
   * Any other way: the service knows already, or hears of it from the other side. `isBrief`: nothing had begun yet, so
   * that there is nothing to confirm.
   */
  async function end(text = '已挂断，通话结束', isBrief = false) {
    if (!finish()) return
    if (isBrief) {
      showToast(text, { mask: true })
      await new Promise((done) => setTimeout(done, LEAVE_MS))
    } else await ask(text)
    if (await leave()) setTimeout(() => events.emit('initChat', { msg: '聊天内容更新' }), LEAVE_MS)
  }

  /** For a page that has no call, or no longer knows the one that it began. */
  async function turnAway(hasBegun = false) {
    if (!finish()) return
    if (hasBegun) tellService(0)
    await ask('通话信息错误，请重试！')
    leave()
  }

  function finish() {
    if (isOver.value) return false
    isOver.value = true
    tearDown()
    return true
  }

  /** What lies above the page is not closed in its place: then it leaves once it is seen again. */
  async function leave() {
    isLeaving = true
    if (!page.isTop()) return false
    return pages.stack.length > 1 ? pages.back() : pages.switchTab('pages/recommended/recommended')
  }
  onShow(() => void (isLeaving && leave()))
  // Whoever no longer sees a call believes that nobody hears them, and pays on.
  onTyped(() => !isOver.value)

  usePageScope().listen('tuichuToken', () => {
    finish()
    leave()
  })

  return { isOver, hangUp, end, fail: () => hangUp('音视频初始化失败', 2), turnAway }
}

const ask = (content: string) => showModal({ title: '温馨提示', content, showCancel: false })
