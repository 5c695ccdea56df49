import { ref } from 'vue'
import type { Answer } from '@/common/api/reply'
import { tellFailure } from '@/common/api/success'
import { usePageScope } from '@/common/use/usePageScope'
import { events } from '@/platform/events'
import { showModal, showToast } from '@/platform/messages'
import { onShow, onTyped, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'

const LEAVE_MS = 1000
/** A weak network keeps nobody in a call for longer: after this time a second tap on hang-up leaves it. */
const PATIENCE_MS = 5000

interface Hands {
  /** 2: sound or pictures could not begin. */
  tellService(reason?: 0 | 2): Promise<Answer>
  /** Runs once, whatever ends the call. */
  tearDown(): void
}

/** Every way out of a call. Several may meet: the first counts, and says why. */
export function useCallEnding({ tellService, tearDown }: Hands) {
  const page = usePage()
  const isOver = ref(false)
  const isHangingUp = ref(false)
  /** What is dead after a hang-up that the service did not take. */
  const hasFailed = ref(false)
  let isLeaving = false
  let meanwhile: (() => void) | undefined

  /** The person hangs up. If the service does not hear of it the call goes on, and the next tap leaves it anyway. */
  async function hangUp(text: string, farewell?: () => unknown) {
    if (isOver.value || isHangingUp.value) return
    isHangingUp.value = true
    const request = tellService()
    const reply = hasFailed.value || (await Promise.race([request, pause(PATIENCE_MS)]))
    if (reply) await Promise.race([farewell?.(), pause(LEAVE_MS)]).catch(() => {})
    isHangingUp.value = false
    if (reply) return close(text)
    hasFailed.value = true
    if (meanwhile) return meanwhile()
    if (!isOver.value) tellFailure(reply ?? null)
    request.then((late) => late && close(text))
  }

  /** Any other: the service knows already, or hears of it from the other side. */
  function end(text = '已挂断，通话结束', isBrief = false) {
    if (isHangingUp.value) meanwhile ??= () => close(text, isBrief)
    else close(text, isBrief)
  }

  function fail() {
    if (isOver.value) return
    tellService(2)
    close('音视频初始化失败')
  }

  /** `isBrief`: nothing had begun yet, so that there is nothing to confirm. */
  async function close(text: string, isBrief = false) {
    if (!finish()) return
    if (isBrief) {
      showToast(text, { mask: true })
      await pause(LEAVE_MS)
    } else await ask(text)
    if (await leave()) setTimeout(() => events.emit('initChat', { msg: '聊天内容更新' }), LEAVE_MS)
  }

  /** For a page that has no call, or no longer knows the one that it began. */
  async function turnAway(hasBegun = false) {
    if (!finish()) return
    if (hasBegun) tellService()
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

  return { isOver, isHangingUp, hasFailed, hangUp, end, fail, turnAway }
}

const pause = (ms: number) => new Promise<undefined>((resolve) => setTimeout(resolve, ms))

const ask = (content: string) => showModal({ title: '温馨提示', content, showCancel: false })
