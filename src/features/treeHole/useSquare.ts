import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { $store } from '@/common/store'
import { usePagedList } from '@/common/use/usePagedList'
import { usePageScope } from '@/common/use/usePageScope'
import { useQuietRow, waitForRows } from '@/common/use/useQuietRow'
import { loadViewer } from '@/common/use/viewer'
import { $user } from '@/common/user'
import { sinceWhen } from '@/common/user/sinceWhen'
import { useRecommendation } from '@/features/listeners/useRecommendation'
import { useTabPage } from '@/features/tabs/useTabPage'
import { guardTeenagers } from '@/features/teenage/guard'
import { useTeenNotice } from '@/features/teenage/useTeenNotice'
import { Advert } from '@/features/web/links'
import { whenIdle } from '@/platform/idle'
import { usePage } from '@/platform/pages/page'
import { Categories, postFields } from './firstPosts'
import { type Entry, HelpPost, keyOf, type PostedListener, readEntries } from './post'
import { useLikes } from './useLikes'

const FULL_PAGE = 7
/** Adverts stand behind so many posts. */
const ADVERT_PLACE = 2
const BANNERS = 15
const ADVERTS = 20
/** The viewer may no longer write. */
const SUSPENDED = 6
const EMPTY_CHECK_MS = 3000

/** The public square: everybody's posts, by category. */
export function useSquare() {
  const { listen, timeout } = usePageScope()
  const { scrollTo, visible } = usePage()
  const categories = shallowRef<{ id: number; title: string }[]>([])
  const current = ref(0)
  const banners = shallowRef<Advert[]>([])
  const adverts = shallowRef<Advert[]>([])
  const isSuspended = ref(false)
  const teenNotice = useTeenNotice()
  const recommendation = useRecommendation(() => teenNotice.isOpen.value)
  const { liked, like } = useLikes()

  const list = usePagedList({
    firstPage: 0,
    key: (entry: HelpPost | PostedListener) => keyOf(entry),
    async load(page) {
      if (!categories.value.length) await readCategories()
      const id = categories.value[current.value]?.id
      // Without its category a page would stand beneath another one's name.
      if (id === undefined) return
      const reply = await InitialRequest(api.GETMINDLIST, postFields(id, page), ['raw'])
      if (isBare()) await hasRows
      return reply?.data && { list: readEntries(reply.data), hasMore: reply.data.length >= FULL_PAGE }
    },
  })

  async function readCategories() {
    const reply = await InitialRequest(api.GETMINDCATELIST, {}, Categories)
    if (reply?.data?.length) categories.value = reply.data
  }

  let hasRows: Promise<unknown> | undefined
  function readRows() {
    hasRows = waitForRows(Promise.all([readBanners(), readAdverts()]))
    return hasRows
  }

  function readPerson() {
    guardTeenagers()
    return readOwn()
  }
  const readRest = () => Promise.all([readRows(), readPerson()])

  async function readOwn() {
    const viewer = await loadViewer()
    await Promise.all([readSuspension(), teenNotice.ask(viewer?.identity_id)])
    if (viewer && !viewer.identity_id) await recommendation.ask()
  }

  async function readBanners() {
    const reply = await InitialRequest(api.POSTHOMEBANNER, { cate_id: BANNERS, ...sinceWhen() }, [Advert])
    if (reply?.data) banners.value = reply.data
  }

  async function readAdverts() {
    if ($user.isListener) return
    const { message_type: client_type, versions: app_version } = $user
    const fields = { type: ADVERTS, client_type, app_version, ...sinceWhen() }
    const reply = await InitialRequest(api.listAdverts, fields, [Advert])
    if (reply?.data) adverts.value = reply.data
  }

  async function readSuspension() {
    if (!$user.getToken()) return
    const reply = await InitialRequest(api.POSTGETHIDDEN, { uid: $user.userinfo.id }, { type: 'number' })
    if (reply?.data) isSuspended.value = reply.data.type === SUSPENDED
  }

  const tab = useTabPage({
    tag: 'mind',
    show() {
      readRows()
      whenIdle(readPerson)
      // One weak moment leaves nobody before an empty square.
      timeout(() => visible.value && goOn(), EMPTY_CHECK_MS)
    },
    async refresh() {
      await Promise.all([list.refresh(), readCategories(), readRest()])
      bannerRow.settle()
      advertRow.settle()
    },
    // Category and place stay; what was cut off is asked for again.
    resume: goOn,
    reconnect: () => Promise.all([goOn(), readRest()]),
  })
  function goOn() {
    if (list.state === 'failed') return list.more()
  }

  watch(current, startAnew)
  function startAnew() {
    list.clear()
    scrollTo(0)
  }

  listen('helpPostChanged', ({ help_id, change }) => {
    if (change === 'removed') list.remove(help_id)
    else if (change === 'added') {
      // Under "all" a new post stands first, whatever its category.
      if (current.value) current.value = 0
      else startAnew()
    } else readPost(help_id)
  })

  async function readPost(help_id: number) {
    const fields = { id: help_id, type: 'find', uid: $user.userinfo.id, ...sinceWhen() }
    const reply = await api.GETMINDLIST(fields, { ...HelpPost, help_id: 'id?' })
    const post = list.items.find((one): one is HelpPost => 'help_id' in one && one.help_id === help_id)
    if (!reply?.data || !post) return
    const { help_id: isWhole, count, point_num } = reply.data
    if (point_num > post.point_num) liked.add(help_id)
    // The author may have become anonymous since.
    Object.assign(post, isWhole ? reply.data : { count, point_num })
  }

  const isBare = () => !list.items.length
  const bannerRow = useQuietRow(() => banners.value, isBare)
  const showsAdverts = () => !$user.isListener && $user.match_switch && $store.match_switch
  const advertRow = useQuietRow(() => (showsAdverts() ? adverts.value : []), isBare)

  const entries = computed<Entry[]>(() => {
    const posts = list.items
    const row = advertRow.shown.value
    if (!row.length || posts.length <= ADVERT_PLACE) return posts
    return [...posts.slice(0, ADVERT_PLACE), { type: 888, list: row }, ...posts.slice(ADVERT_PLACE)]
  })

  return {
    tab,
    recommendation,
    teenNotice,
    square: reactive({ categories, current, banners: bannerRow.shown, isSuspended, list, entries, liked, like }),
  }
}
