import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded } from '@/common/api/success'
import { setBaseNewImage } from '@/common/tools/addresses'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'

const Lesson = shape({ name: 'text', video_url: 'text?', duration: 'count' })
export type Lesson = Shaped<typeof Lesson>

const Details = {
  course: {
    name: 'text!',
    cover: 'text?',
    price: 'value',
    origin_price: 'value',
    instructor: 'text?',
    learn_num: 'value',
    total_lectures: 'value',
  },
  item: [Lesson],
  data: { is_collect: 'flag', button: { pay_button: 'number' } },
} as const

const WATCHABLE = 3
const NO_FILM = '视频地址为空!'

/** A course of one film or of several lessons, to look at, buy and watch. */
export function useCourse() {
  const page = usePage<'pages/module_home/course/details' | 'pages/module_home/course/series'>()
  const { id: course_id = '' } = page.query
  const details = shallowRef<Shaped<typeof Details>>()
  const lessons = shallowRef<Lesson[]>([])
  /** The lesson in the player. */
  const current = ref(0)

  const { state, load } = usePageLoad(
    async () => {
      const reply = await api.GETCOURSEDETAILS({ id: course_id }, Details)
      if (!reply?.data?.course) return false
      details.value = reply.data
      if (reply.data.item?.length) lessons.value = reply.data.item
      return true
    },
    { needsLogin: true, isLive: true },
  )

  // The service may learn of a payment later than the person: its notice loads the course again.
  usePageScope().listen('pay', load)

  const course = computed(() => details.value?.course)
  const payButton = computed(() => details.value?.data?.button?.pay_button ?? 1)

  const isForSale = computed(() => payButton.value === 1 || payButton.value === 2)

  const [collect] = useOneAtATime(async () => {
    const isCollected = details.value?.data?.is_collect
    if (!hasSucceeded(await api.GETCOURSECREATE({ course_id, op: isCollected ? 2 : 1 }))) return
    showToast(isCollected ? '取消成功' : '收藏成功', { icon: 'success' })
    await load()
  })

  function play(place: number) {
    if (lessons.value[place]?.video_url) current.value = place
    else showToast(NO_FILM, { mask: true })
  }

  const [buy, isBuying] = useOneAtATime(async () => {
    // The course may have been bought on another phone, or cost something else by now.
    await load()
    if (!course.value || !isForSale.value || !$user.getToken() || !page.isTop()) return
    const { price = '', cover = '', instructor = '', name, total_lectures = '' } = course.value
    storage.set('pay_back', 'course')
    const bought = { cate: 'COURSE', type: 'COURSE', money: price, goods_id: course_id }
    await pages.push('pages/module_utterance/paymentV', { ...bought, cover, instructor, name, total_lectures })
  })

  return reactive({
    state,
    load,
    course,
    lessons,
    current,
    payButton,
    isUnlocked: computed(() => payButton.value === WATCHABLE),
    isForSale,
    isCollected: computed(() => details.value?.data?.is_collect),
    videoUrl: computed(() => setBaseNewImage(lessons.value[current.value]?.video_url)),
    collect,
    play,
    playNext: () => play(current.value + 1),

    buy,
    isBuying,
  })
}
