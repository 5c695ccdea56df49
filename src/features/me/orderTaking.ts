import { ref } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageScope } from '@/common/use/usePageScope'
import { loadViewer, outdateViewer } from '@/common/use/viewer'
import { $user } from '@/common/user'
import { dialog, showModal } from '@/platform/messages'
import { onHide, usePage } from '@/platform/pages/page'

/** Whether users can order from a listener. */
export const states = [
  { value: 1, text: '可接单' },
  { value: 0, text: '休息中' },
  { value: 2, text: '忙碌中' },
]
export const textOf = (state?: number) => states.find(({ value }) => value === state)?.text

const PROMPT_MS = 10_000
/** The reminder shows once in a run of the app, also if the listener left the tab before it came. */
let wasPrompted = false

/**
 * The switch with which a listener takes orders or rests. Reminds those who rest that users cannot find them, unless
 * the page is telling something else (`isTelling`).
 */
export function useOrderTaking(isTelling: () => boolean) {
  const page = usePage()
  const { timeout, listen } = usePageScope()
  const isOpen = ref(false)
  /** The state that the listener has tapped. If it was not saved, it stays marked until the state is read again. */
  const chosen = ref<number>()
  let cancelPrompt = () => {}

  const [save, isSaving] = useOneAtATime(async (state: number) => {
    const { token } = $user
    if (state === 0) {
      isOpen.value = false
      const content = '开启后，接单状态转变为休息中，且倾诉者无法向您下单'
      if (!(await showModal({ title: '温馨提示', content }))) return
    }
    const reply = await api.POSTHANDLEORDERSTATUSS({ online_state: state })
    // The change may have been saved all the same: reads how it stands.
    if (reply === null) loadViewer()
    if (!hasSucceeded(reply)) return
    isOpen.value = false
    chosen.value = undefined
    outdateViewer()
    $user.updateUserInfo({ online_state: state }, token)
    if (state === 1) cancelPrompt()
  })

  async function remind() {
    if (dialog.value || isOpen.value || isTelling()) {
      cancelPrompt = timeout(remind, 1000)
      return
    }
    const content = '接单状态为可接单，用户才会找你倾诉哦'
    if (await showModal({ title: '温馨提示', content, confirmText: '设置为可接单' })) await save(1)
  }

  onHide(() => cancelPrompt())
  listen('tuichuToken', () => {
    cancelPrompt()
    isOpen.value = false
    chosen.value = undefined
  })

  return {
    isOpen,
    chosen,
    isSaving,
    save,
    open() {
      chosen.value ??= $user.userinfo.online_state
      isOpen.value = true
    },
    /** Plans the reminder, once the service has said that the listener rests. It does not come on other pages. */
    plan() {
      if (!isOpen.value) chosen.value = undefined
      if (!page.visible.value || wasPrompted || !$user.isListener || $user.userinfo.online_state !== 0) return
      wasPrompted = true
      cancelPrompt = timeout(remind, PROMPT_MS)
    },
  }
}
