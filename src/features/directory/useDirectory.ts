import { computed, ref } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { sentLength } from '@/common/api/shape'
import type { StorageKeys } from '@/common/storageKeys'
import { together } from '@/common/use/together'
import { usePagedList } from '@/common/use/usePagedList'
import { usePageScope } from '@/common/use/usePageScope'
import { loadViewer } from '@/common/use/viewer'
import { $user } from '@/common/user'
import { sinceWhen } from '@/common/user/sinceWhen'
import { TeacherCard, withTitles } from '@/features/listeners/card'
import { talkTo } from '@/features/listeners/talkTo'
import { useRecommendation } from '@/features/listeners/useRecommendation'
import { useTabPage } from '@/features/tabs/useTabPage'
import { whenIdle } from '@/platform/idle'
import { onHide, onLoad } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import type { FilterTables } from './filterTables'
import { useDirectoryOffers } from './useDirectoryOffers'
import { useFilters } from './useFilters'
import type { PriceRange } from './usePriceRange'

/** In what the directories differ. */
export interface Directory {
  /** Names the page in the count of requests that its hide cuts off. */
  tag: 'utterance' | 'qtsutterance'
  returnMark: 'utterance_back' | 'utterance_back1'
  loginKey: Extract<keyof StorageKeys, `is_${string}_login`>
  /** A list that is still empty some seconds after a show is asked for again. */
  checksEmpty?: boolean
  /** The service wants to know since when the person has been here. */
  sendsRegTime?: boolean
  /** Always this order, and no filters. */
  onlySort?: number
  /** The kind of talk that it is about. */
  confide?: string
  /** Its own orders and filters. */
  tables?: FilterTables
  /** Its own requests: by the form, and in the order of the sort menu. */
  requests?: { byForm: typeof api.listTeachers; bySort: typeof api.listTeachersSorted }
  /** Whom it is about, where the service wants to know that: 2 counsellors. */
  identity?: number
  /** What goes along with the form. */
  also?(): object
  price?: PriceRange
  /** The person has opened something of the page's own over it. */
  isCovered?(): boolean
  offers?: 'packages' | 'adverts'
}

const FULL_PAGE = 10
const EMPTY_CHECK_MS = 3000

/** The listener directory of the consult tab and of its sister pages. */
export function useDirectory(kind: Directory) {
  const { timeout } = usePageScope()
  const about = kind.identity ? { identity: kind.identity } : {}
  const regTime = () => (kind.sendsRegTime ? sinceWhen() : {})
  const { byForm, bySort } = kind.requests ?? { byForm: api.listTeachers, bySort: api.listTeachersSorted }
  const filters = useFilters({ tables: kind.tables, confide: kind.confide, search: (by) => getList(by) })
  const offers = useDirectoryOffers(kind.offers, regTime)
  const isFiltering = ref(false)
  const recommendation = useRecommendation(() => isFiltering.value || kind.isCovered?.() === true)
  const list = usePagedList<TeacherCard>({ firstPage: 0, key: ({ id }) => id, load })
  const tab = useTabPage({
    tag: kind.tag,
    show,
    refresh: () => Promise.all([startAnew(), readViewer()]),
    // Filters and place in the list stay; the request that the hide cut off is sent again.
    resume: list.more,
    reconnect: () => readViewer(),
  })

  /** What the list on the screen was asked with: later pages belong to it, whatever is chosen meanwhile. */
  const asked = ref({ form: { ...filters.form.value }, also: {}, sortValue: 0, bySort: false })
  let hasAnswered = false
  let latest: Promise<TeacherCard[]> | undefined
  let late: typeof latest
  let cancelEmptyCheck = () => {}
  let cancelReadViewer = () => {}

  onLoad(() => {
    storage.set(kind.loginKey, loginState())
    startAnew()
  })
  onHide(() => {
    cancelEmptyCheck()
    cancelReadViewer()
  })

  /** Loads everything, except for a person who comes back from a listener's page: they find the list as it was. */
  async function startAnew() {
    const isBack = storage.get(kind.returnMark) === 'back'
    if (isBack) storage.remove(kind.returnMark)
    if (isBack && list.items.length) {
      // Opening the listener's page cut off the request for the next page of the list.
      if (list.state === 'failed') await list.more()
      return
    }
    filters.startFilters()
    await getList('form', true)
  }

  function show() {
    if (storage.get(kind.loginKey) !== loginState()) {
      storage.set(kind.loginKey, loginState())
      getList(asked.value.sortValue ? 'sort' : 'form', true)
    }
    cancelEmptyCheck()
    if (kind.checksEmpty) cancelEmptyCheck = timeout(checkEmptyList, EMPTY_CHECK_MS)
    // The list of listeners is asked for first, the viewer's record after it.
    cancelReadViewer = whenIdle(readViewer)
  }

  const readViewer = together(async () => {
    recommendation.cancel()
    const found = await loadViewer(about)
    if (found === null) return offers.giveUp()
    if (found?.identity_id) return offers.clear()
    await Promise.all([offers.load(), found && recommendation.ask()])
  })

  /** Page one, by the whole form or in the order of the sort menu. */
  function getList(by: 'form' | 'sort', keepsCards = false) {
    const sortValue = by === 'sort' ? filters.sort.value.val : 0
    asked.value = {
      form: { ...filters.form.value },
      also: { ...about, ...kind.also?.() },
      sortValue,
      bySort: by === 'sort',
    }
    if (!keepsCards) list.clear()
    return list.refresh()
  }

  async function load(page: number) {
    latest = askFor(page)
    const cards = await (late ? Promise.any([late, latest]) : latest)
    hasAnswered = true
    return { list: cards.map(withTitles), hasMore: sentLength(cards) >= FULL_PAGE }
  }

  async function askFor(page: number) {
    const { form, also, sortValue, bySort: isOrdered } = asked.value
    // The general order has later pages only by the form.
    const isSorted = page ? sortValue > 0 : isOrdered
    const order = kind.onlySort ? { id: kind.onlySort } : isSorted && { id: sortValue, tag: form.tag }
    const reply = await (order
      ? InitialRequest(bySort, { page, ...order, ...regTime() }, [TeacherCard])
      : InitialRequest(byForm, { ...form, ...also, page, ...regTime() }, [TeacherCard]))
    if (!reply?.data) throw new Error('The listeners did not come')
    return reply.data
  }

  /**
   * Asks once more when the first answer is lost or late, and shows whichever comes first: no directory stays empty.
   */
  function checkEmptyList() {
    if (hasAnswered) return
    late = latest
    list.refresh()
    late = undefined
  }

  return {
    tab,
    list,
    filters,
    /** A panel or menu of the filters is open. */
    isFiltering,
    offers,
    recommendation,
    price: kind.price,
    asked: computed(() => asked.value),
    /** Whatever narrowed the list is gone. */
    restart() {
      kind.price?.clear()
      return startAnew()
    },
    search: () => getList('form'),

    openHome({ id }: TeacherCard) {
      storage.set(kind.returnMark, 'back')
      pages.push('pages/module_my/personal', { id, auth: 1 })
    },

    async openChat(card: TeacherCard) {
      // Also from somebody who was proposed for their problem the person comes back to the list.
      if (await talkTo({ ...card, problem: false })) storage.set(kind.returnMark, 'back')
    },
  }
}

/** 2 while somebody is signed in. */
const loginState = () => ($user.getToken() ? 2 : 1)
