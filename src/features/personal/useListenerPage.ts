import { computed, reactive, shallowRef } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { $store } from '@/common/store'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { MinutePrice } from '@/features/calls/box/terms'
import { introduce } from '@/features/chat/introduction'
import { Layer, layerOf, openChat } from '@/features/chat/openChat'
import { openReport } from '@/features/reports/openReport'
import { whenIdle } from '@/platform/idle'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { Figures, Listener, toEvaluation } from './record'
import { useAnswers, usePosts } from './useActivity'
import { useSection } from './useSection'
import { useVisit } from './useVisit'

/** The one outside source of visits that the service counts. */
const COUNTED_SOURCE = 'baidu_agent'

export type ListenerPage = ReturnType<typeof useListenerPage>

/** The page on which somebody decides whether to talk to a listener. */
export function useListenerPage() {
  const { source } = usePage<'pages/module_my/personal'>().query
  const { id, isOwn, isSuspended, readViewer } = useVisit((listener) => listener)
  const person = shallowRef<Listener>()

  const figures = useSection(async () => {
    const reply = await api.POSTPERSONALASSEMBLE({ user_id: id }, Figures)
    if (!reply?.data) return
    return { ...reply.data, evaluations: reply.data.evaluateList?.map(toEvaluation) }
  })
  const minute = useSection(async () => {
    const reply = await api.POSTSTARTMINUTEPRICE({ teacher_uid: id }, { minute_data: MinutePrice })
    return reply ? reply.data?.minute_data : undefined
  })
  const answers = useAnswers(id)
  const posts = usePosts(id)

  const { state, load } = usePageLoad(async () => {
    if (!id) return false
    // What the person decides by is read first.
    const own = api.POSTPERSONALDETAIL({ uid: id }, Listener)
    minute.load()
    whenIdle(() => {
      figures.load()
      readViewer()
    })
    const reply = await own
    if (!reply?.data) return false
    person.value = reply.data
    whenIdle(() => {
      answers.load()
      posts.load()
    })
    return true
  })

  // The visitor's first message to the listener tells the service where they came from.
  if (source === COUNTED_SOURCE) {
    storage.set('qssetupSource', source)
    api.POSTTEACHERHOMEPAGEUV({ source, user_id: id })
  }

  /** What a call costs, or that it costs nothing. Null where there is no call; unknown before the service has told. */
  const callOffer = computed(() => {
    if (!person.value?.is_orders || $store.hide_payment_ios || minute.hasFailed) return null
    const { is_minute, is_order_frist, first_order_minute, price } = minute.content ?? {}
    if (!minute.content) return
    if (!is_minute) return null
    return is_order_frist ? `免费${first_order_minute}分钟` : `￥${price}/分钟`
  })

  function enterChat(entry: { layer: number; servicestype?: number | '' }) {
    introduce(id, person.value?.nickname, person.value?.headimg)
    return openChat(id, entry)
  }

  const [askToCome] = useOneAtATime(async () => {
    if (!(await $user.loginModal())) return
    if (hasSucceeded(await api.GETUSERSETUPCALLONLINE({ tid: person.value?.uid ?? '' })))
      showToast('设置成功,已通知倾听师尽快上线,上线后将会提醒您')
  })

  return reactive({
    ...{ id, state, load, person, figures, minute, answers, posts, isOwn, callOffer, askToCome },
    canTalk: computed(() => !isSuspended.value && Boolean(person.value?.verify?.isVerify)),
    isSuspended,

    talk: () => enterChat({ layer: Layer.Text }),
    call: () => enterChat({ layer: layerOf({ isMinuteCall: true, identity: person.value?.identity }, $user.userinfo) }),
    /** Opens the chat with this package chosen, unless the listener takes no orders. */
    order: (packageId: number) =>
      enterChat({ layer: Layer.Text, servicestype: person.value?.is_orders === false ? '' : packageId }),
    report: () => openReport('listener', { uid: id }),
  })
}
