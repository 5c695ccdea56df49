import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded } from '@/common/api/success'
import { leavePage } from '@/common/use/leavePage'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { showModal, showToast } from '@/platform/messages'
import { onLoad, usePage } from '@/platform/pages/page'
import { Exam, openPayment } from './exam'

const Details = shape({
  ...Exam,
  question_item_count: 'value',
  evaluate_count: 'value',
  collect_count: 'count',
  is_collect: 'flag',
})

/** One test, from what it is about to its order. */
export function useExam() {
  const page = usePage<'pages/module_home/exam/details'>()
  const id = Number(page.query.id)
  const exam = ref<Shaped<typeof Details>>()
  /** The official account's code is shown: whoever follows the account takes this test for nothing. */
  const isAskedToFollow = ref(false)

  const { state, load } = usePageLoad(async () => {
    const reply = id && (await api.POSTEXAMQUESTIONREAD({ id }, Details))
    if (reply && hasSucceeded(reply)) exam.value = reply.data
    return exam.value
  })
  onLoad(async () => {
    if (id) return
    await showModal({ title: '温馨提示', content: '详情ID不能为空!', showCancel: false })
    leavePage()
  })

  const [collect] = useOneAtATime(async () => {
    if (!exam.value || !(await $user.loginModal())) return
    const type = exam.value.is_collect ? 0 : 1
    if (!hasSucceeded(await api.POSTEXAMCOLLECT({ question_id: id, type }))) return
    exam.value.is_collect = type === 1
    exam.value.collect_count += type || -1
    showToast(type ? '收藏成功' : '取消收藏', { icon: 'success' })
  })

  const [start, isStarting] = useOneAtATime(async () => {
    if (!exam.value || !(await $user.loginModal())) return
    if (exam.value.type === 1 && !(await isFollowing())) return
    const [reply] = await Promise.all([
      api.POSTEXAMORDERCREATE({ question_id: id }, { order_sn: 'text!', pay_status: 'number' }),
      // The page may have been open for days: the price is read again before the person pays.
      exam.value.type === 2 && load(),
    ])
    // The service refuses those who don't follow the official account yet: they follow it, and tap once more.
    if (!reply && exam.value.type === 1) isAskedToFollow.value = true
    if (!hasSucceeded(reply)) return
    const { order_sn, pay_status } = reply.data
    const isPayable = pay_status !== 0 && exam.value.type !== 0 && exam.value.type !== 1
    if (!isPayable) await page.push('pages/module_home/exam/begin', { order_sn, id })
    else if (page.isTop()) await openPayment(order_sn, exam.value)
  })

  async function isFollowing() {
    const reply = await api.POSTEXAMWXS({ id: '9' }, { subscribe: 'number' })
    const subscribe = reply ? reply.code === 1 && reply.data?.subscribe : 0
    isAskedToFollow.value = subscribe === 0 || (isAskedToFollow.value && subscribe !== 1)
    if (subscribe === 0) showToast('您还没关注Velqa公众号')
    if (subscribe === 3) showToast('请使用微信授权登录')
    return subscribe === 1
  }

  return reactive({ id, exam, state, load, collect, start, isStarting, isAskedToFollow })
}
