import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import type { Shaped } from '@/common/api/shape'
import { setBaseImage } from '@/common/tools/addresses'
import { usePageLoad } from '@/common/use/usePageLoad'
import { loadViewer } from '@/common/use/viewer'
import { $user } from '@/common/user'
import { onShow, usePage } from '@/platform/pages/page'
import { Board, boards, Described, ranges } from './board'

const DAY = ranges[0].value

/** The boards of listeners, one at a time. */
export function useLeaderboards() {
  const { ranking_index } = usePage<'pages/module_my/rankingList'>().query
  /** The board that is marked in the choice. It is shown once that is confirmed, or at the next show of the page. */
  const marked = ref(boards[Number(ranking_index)] ? Number(ranking_index) : 0)
  const place = ref(marked.value)
  const range = ref<(typeof ranges)[number]['value']>(DAY)
  const shown = shallowRef<Board>()
  const described = shallowRef<Shaped<typeof Described>>()
  const viewer = shallowRef<Awaited<ReturnType<typeof loadViewer>>>()

  const board = computed(() => boards[place.value])
  const keyOf = () => `${place.value} ${range.value}`

  /** The board on the page always belongs to the name above it. */
  const { state, load } = usePageLoad(async () => {
    const key = keyOf()
    const reply = await board.value.request('hasRanges' in board.value ? { time_range: range.value } : {}, Board)
    if (!reply?.data || key !== keyOf()) return
    shown.value = reply.data
    return true
  })

  function turn() {
    shown.value = undefined
    state.value = 'loading'
    return load()
  }

  async function readOwnKind() {
    const read = await loadViewer()
    if (read) viewer.value = read
  }

  const rulesPage = usePageLoad(
    async () => {
      const reply = await api.POSTTEACHERRANKINGDESCRIBE({}, Described)
      if (reply?.data) described.value = reply.data
      return reply?.data
    },
    { isLive: true },
  )

  onShow(() => {
    if ($user.getToken()) readOwnKind()
    else viewer.value = undefined
    if (shown.value) confirm()
  })

  function confirm() {
    const isSame = place.value === marked.value && range.value === DAY
    place.value = marked.value
    range.value = DAY
    return isSame && shown.value ? load() : turn()
  }

  return reactive({
    state,
    load,
    marked,
    confirm,
    place,
    name: computed(() => board.value.name),
    hasRanges: computed(() => 'hasRanges' in board.value),
    range,
    choose(value: (typeof ranges)[number]['value']) {
      range.value = value
      return turn()
    },
    shown,
    top: computed(() => shown.value?.list?.slice(0, 3) ?? []),
    rest: computed(() => shown.value?.list?.slice(3) ?? []),
    /** Listeners see where they stand. */
    own: computed(() => (viewer.value?.identity_id ? shown.value?.userData : undefined)),
    rules: computed(() => described.value?.[board.value.rules]),
    rulesState: rulesPage.state,
    readRules: rulesPage.load,
    code: computed(() => described.value?.poster?.qrcode && setBaseImage(described.value.poster.qrcode)),
  })
}
