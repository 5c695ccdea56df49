import { computed, reactive } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { leavePage } from '@/common/use/leavePage'
import { useFormDraft } from '@/common/use/useFormDraft'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { showToast } from '@/platform/messages'
import { toEntries, useLabelChooser } from './useLabelChooser'

/** Topics are added to those that the listener has. */
export function useTopics() {
  const chooser = useLabelChooser({ label_id: '1', most: 5, beginsEmpty: true, tellsLimit: true })
  const leaveLater = useLeaveLater()

  const [save, isBusy] = useOneAtATime(async () => {
    if (!chooser.offered.length) return showToast('请选择话题标签')
    const inOrder = chooser.offered.filter((text) => chooser.chosen.includes(text))
    const reply = await api.POSTADDTOPIC({ label_name: toEntries(inOrder), label_id: '1', content: '' })
    if (!hasSucceeded(reply)) return
    showToast(reply.msg || '提交成功', { icon: 'success' })
    await leaveLater()
  })

  return { chooser, save, isBusy }
}

/** What people can ask the listener for. */
export function useAppeals() {
  const chooser = useLabelChooser({ label_id: '2', most: 5 })
  const leaveLater = useLeaveLater()

  const [save, isBusy] = useOneAtATime(async () => {
    if (!chooser.isTouched || !chooser.fits()) return
    const reply = await api.POSTADDTOPIC({ label_name: toEntries(chooser.chosen), label_id: '2', content: '' })
    if (hasSucceeded(reply)) await leaveLater(leavePage, 0)
  })

  return { chooser, save, isBusy }
}

/** What the listener has lived through, with a few words about it. */
export function useExperiences() {
  const chooser = useLabelChooser({ label_id: '4', most: 9 })
  const leaveLater = useLeaveLater()
  const words = reactive({ way: '' })
  const draft = useFormDraft(words, { name: 'experience', onSentElsewhere: chooser.load })

  const [save, isBusy] = useOneAtATime(async () => {
    if (chooser.state !== 'ready') return
    if (!chooser.chosen.length) return showToast('请选择标签')
    if (!chooser.fits()) return
    const fields = { label_name: toEntries(chooser.chosen), way: words.way.trim() }
    if (!(await draft.save(() => api.POSTGETEXPERIENCE(fields)))) return
    showToast('提交成功', { icon: 'success' })
    await leaveLater(leavePage, 1500)
  })

  const state = computed(() => (draft.isElsewhere.value ? 'sending' : chooser.state))
  return { state, chooser, words, save, isBusy }
}
