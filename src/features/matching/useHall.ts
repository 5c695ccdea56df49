import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { sentLength } from '@/common/api/shape'
import { hasSucceeded } from '@/common/api/success'
import { closeAtBack } from '@/common/use/closeAtBack'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePagedList } from '@/common/use/usePagedList'
import { $user } from '@/common/user'
import { introduce } from '@/features/chat/introduction'
import { openChat } from '@/features/chat/openChat'
import { showToast } from '@/platform/messages'
import { onLoad, onPullDown, onShow, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { HallEntry, type HallRow, toRow } from './hallRow'
import { useLiveReading } from './useLiveReading'

const LIMIT = 20

/** New requests, those for which the listener has signed up, and those that were won. */
const Tab = { New: 0, SignedUp: 1, Won: 2 } as const

const tabAfter = ({ isRequest }: HallRow) => (isRequest ? Tab.SignedUp : Tab.Won)

/** Where listeners see who wants to talk, and sign up. */
export function useHall() {
  const page = usePage()
  const leaveLater = useLeaveLater()
  const tab = ref<number>(Tab.New)
  /** The listener sells no calls by the minute yet, and has to before they sign up. */
  const needsMinutes = ref(false)
  closeAtBack(needsMinutes, false)
  const signingUp = ref('')
  let hasCome = false
  /** The request for which a sign-up got no answer: the listener may be signed up. */
  let unheard: HallRow | undefined

  const list = usePagedList({
    key: (row: HallRow) => row.key,
    filter: () => ({ take_tab: tab.value + 1 }),
    async load(page, { take_tab }) {
      const fields = { page, limit: LIMIT, take_tab }
      const reply = await api.GETMATCHTAKEPAGELIST(fields, { list: [HallEntry], count: 'count' })
      const { list, count = 0 } = reply?.data ?? {}
      hasCome = list !== undefined
      if (!list) return
      const hasMore = (page - 1) * LIMIT + sentLength(list) < count
      return { list: list.flatMap((entry) => toRow(entry) ?? []), hasMore }
    },
  })
  /** The first reading of the list, so that the first show does not read it again. */
  let first: Promise<unknown> | undefined

  onLoad((query) => {
    tab.value = Object.values(Tab).find((place) => String(place) === query.tab) ?? Tab.New
    if ($user.token) first = list.refresh()
  })
  onShow(() => $user.createUserPath(page.path))
  const read = useLiveReading(async () => {
    await (first ?? list.update())
    first = undefined
    if (hasCome) findUnheard()
    return hasCome
  }, ['match_take'])
  onPullDown(() => read().finally(page.stopPullDown))

  /** Shows the listener where such a request stands if the sign-up has arrived: its user may call at any moment. */
  function findUnheard() {
    const row = unheard
    unheard = undefined
    if (row && !list.items.some(({ key }) => key === row.key)) show(tabAfter(row))
  }

  function show(next: number) {
    tab.value = next
    first = unheard = undefined
    list.clear()
    return read()
  }

  const [signUp] = useOneAtATime(async (row: HallRow) => {
    const { key, order_id, isRequest } = row
    signingUp.value = key
    const reply = await api.GETMATCHITEMSIGNUP({ order_id }, { minute_status: 'flag' })
    if (reply?.data?.minute_status) needsMinutes.value = true
    else if (hasSucceeded(reply)) {
      const from = tab.value
      showToast(isRequest ? '报名成功' : '抢单成功', { icon: 'success' })
      await leaveLater(() => from === tab.value && void show(tabAfter(row)))
    } else {
      if (reply === null) unheard = row
      read()
    }
    signingUp.value = ''
  })

  return reactive({
    tab,
    list,
    needsMinutes,
    signingUp,
    show,
    signUp,

    async talk({ user, partner }: HallRow) {
      if (!partner) return
      if (user) introduce(partner, user.nickname, user.headimg)
      await openChat(partner)
    },

    openPrices() {
      needsMinutes.value = false
      return pages.push('pages/module_my/setPrice')
    },
  })
}
