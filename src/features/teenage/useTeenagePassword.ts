import { computed, ref } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { showModal, showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { firstEntry } from './firstEntry'
import { useTeenStatus } from './useTeenStatus'

/** The second entry of a new password (`type` 1), or the entry of the existing one, which switches the mode. */
export function useTeenagePassword(tellWrong: () => void) {
  const isNew = Number(usePage<'pages/module_home/teenageConfirmpass'>().query.type ?? 1) === 1
  const { status, readStatus } = useTeenStatus()
  const entry = ref('')
  const { state, load } = usePageLoad(isNew ? hasFirstEntry : readStatus)
  /** The password can be typed at once, but is sent only when it is known whether it switches the mode on or off. */
  const isCertain = computed(() => isNew || status.value !== undefined)

  /** An attempt got no answer: the service may have carried it out. */
  let isOpen = false

  async function create() {
    if (entry.value !== firstEntry.password) {
      const content = '两次输入密码不一致，请重新输入'
      showModal({ title: '温馨提示', content, showCancel: false, confirmText: '好的' })
      return
    }
    const reply = await api.POSTUSERTEENCREATE({ password: entry.value })
    isOpen ||= reply === null
    const isOn = isOpen && (await readStatus()) && status.value === 1
    if (!isOn && !hasSucceeded(reply)) return
    firstEntry.password = ''
    await enter()
  }

  async function change() {
    const target = status.value === 1 ? 0 : 1
    const reply = await api.POSTUSERTEENCHECK({ password: entry.value, status: target }, { check_result: 'flag' })
    if (!hasSucceeded(reply)) return
    if (!reply.data.check_result) return tellWrong()
    if (target) return enter()

    await pages.switchTab('pages/home/home')
    showToast('青少年模式已关闭', { icon: 'success' })
  }

  const [submit, isSending] = useOneAtATime(async () => {
    if (isCertain.value) await (isNew ? create() : change())
  })

  const title = isNew ? '确认密码' : '输入密码'
  const text = computed(() => {
    if (isNew) return '请再次输入您刚才的密码'
    return isCertain.value ? `${status.value === 1 ? '关闭' : '开启'}青少年模式需要输入密码` : ''
  })
  const isBusy = computed(() => isSending.value || !isCertain.value)

  return { state, load, title, text, entry, submit, isBusy }
}

/** In teenage mode the app consists of the page of sounds. */
async function enter() {
  await pages.relaunch('pages/module_home/sleepaudi', { id: 1, curr: 0 })
  showToast('青少年模式开启成功', { icon: 'success' })
}

/** After a reload the first entry is lost: the person begins again with it. */
async function hasFirstEntry() {
  if (!firstEntry.password && !(await pages.back())) await pages.replace('pages/module_home/teenageSetpass')
  return true
}
