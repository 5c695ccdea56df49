import { computed, reactive } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { tellFailure } from '@/common/api/success'
import { showActions } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import type { LoadState } from '@/platform/pages/state'

const Choice = shape({ id: 'id', name: 'text' })
type Choice = Shaped<typeof Choice>

const Topic = shape({ id: 'id', name: 'text', child: [Choice] })
export type Topic = Shaped<typeof Topic>

const MOST_SUBJECTS = 3
const ANY: Choice = { id: 0, name: '不限' }

/** With whom somebody wants to talk, and about what. */
export function useWishes() {
  const page = usePage()
  const state = reactive({
    sex: ANY,
    price: ANY,
    sexes: [] as Choice[],
    prices: [] as Choice[],
    topics: [] as Topic[],
    load: 'loading' as LoadState,
    /** One topic, and a few of its subjects. */
    topic: 0,
    subjects: [] as number[],
  })

  const topic = computed(() => state.topics.find(({ id }) => id === state.topic))
  const subjects = computed(() => topic.value?.child?.filter(({ id }) => state.subjects.includes(id)) ?? [])

  async function read() {
    const reply = await api.GETMATCHORDERGETCONFIG(
      {},
      {
        sexList: [Choice],
        priceList: [Choice],
        labelList: [Topic],
      },
    )
    if (!reply?.data) {
      if (state.load === 'loading') state.load = 'failed'
      return false
    }
    const { sexList = [], priceList = [], labelList = [] } = reply.data
    Object.assign(state, { sexes: sexList, prices: priceList, topics: labelList, load: 'ready' })
    return true
  }

  async function choose(kind: 'sex' | 'price') {
    const list = () => (kind === 'sex' ? state.sexes : state.prices)
    if (!list().length && !(await read())) return tellFailure(null)
    if (!page.isTop()) return
    const offered = list()
    const chosen = offered[offered.length ? await showActions(offered.map(({ name }) => name)) : -1]
    if (chosen) state[kind] = chosen
  }

  return reactive({
    state,
    read,
    choose,

    topicText: computed(() => subjects.value.map(({ name }) => name).join(',') || topic.value?.name || '全部'),
    fields: computed(() => ({
      sex_id: state.sex.id,
      price_minute_id: state.price.id,
      label_id: topic.value?.id ?? 0,
      two_label_ids: subjects.value.map(({ id }) => id).join(','),
    })),

    chooseTopic(id = 0) {
      state.topic = id
      state.subjects = []
    },
    toggleSubject(id: number) {
      const { subjects } = state
      if (subjects.includes(id)) state.subjects = subjects.filter((one) => one !== id)
      else if (subjects.length < MOST_SUBJECTS) subjects.push(id)
    },
  })
}
