import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { readAs, type Shaped, shape } from '@/common/api/shape'
import { tellFailure } from '@/common/api/success'
import { setBaseNewImage } from '@/common/tools/addresses'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { onShow, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'

/** The service's editors write the page by replacing this document. */
const DOCUMENT = '/static/2025/02/20/train.json'
const LONGEST_WAIT_MS = 15_000
const ONE_PICTURE = 1

const Camp = shape({
  price: 'text!',
  description: 'text',
  crowd: { suitable_name: 'text', suitable_people: 'text', training_name: 'text', training_time: 'text' },
  introduction: { trainers: ['text'], impact_left: 'text', impact_num: 'text', impact_right: 'text' },
  skill_list: [{ title: 'text', details: ['text'] }],
  specific_benefits: ['text'],
  reward: [{ name: 'text', type: 'number', imglist: 'raw' }],
})
type Camp = Shaped<typeof Camp>

/** Nothing when it does not come. The browser's copy may name an old price. */
export async function readCamp() {
  const signal = AbortSignal.timeout?.(LONGEST_WAIT_MS)
  const reply = await fetch(setBaseNewImage(DOCUMENT), { cache: 'no-cache', signal })
  if (reply.status === 200) return readAs(Camp, await reply.json())
}

/** Where listeners learn their craft, and buy a place. */
export function useTrainingCamp() {
  const page = usePage()
  const camp = shallowRef<Camp>()
  const hasPlace = ref(false)

  const { state, load } = usePageLoad(async () => {
    camp.value = (await readCamp()) ?? camp.value
    return camp.value
  })

  async function readPlace() {
    const reply = await api.POSTTRAINISORDER({}, { is_order: 'flag' })
    if (reply?.data) hasPlace.value = !!reply.data.is_order
    return reply
  }
  // The service may learn of a payment later than the person: its notice loads the place again.
  usePageScope().listen('pay', readPlace)
  onShow(() => {
    if ($user.getToken()) readPlace()
    else hasPlace.value = false
  })

  const [signUp, isAsking] = useOneAtATime(async () => {
    if (!$user.getToken()) return pages.push('pages/login/login')
    if ((await readPlace()) === null) return tellFailure(null)
    // A listener who has a place already is not sold another one. Whoever has none may be refused an answer.
    if (!camp.value || hasPlace.value || !page.isTop() || !$user.getToken()) return
    storage.set('pay_back', 'train')
    const { uid = '', id = '' } = $user.userinfo ?? {}
    const bought = { cate: 'SLY', end_type: 'SLY', type: 'SLY', money: camp.value.price }
    return pages.push('pages/module_utterance/paymentV', { uid, fid: id, ...bought })
  })

  return reactive({
    state,
    load,
    camp,
    hasPlace,
    signUp,
    isAsking,
    rewards: computed(() =>
      camp.value?.reward?.map(({ name, type, imglist }) => ({
        name,
        pictures: (type === ONE_PICTURE ? [imglist] : Array.isArray(imglist) ? imglist : []).map(String),
      })),
    ),
  })
}
