import { reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { type Shaped, sentLength, shape } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { introduce } from '@/features/chat/introduction'
import { Layer, openChat } from '@/features/chat/openChat'
import { onPullDown, onShow, usePage } from '@/platform/pages/page'
import { storage } from '@/platform/storage'

/** Somebody who asks for help. */
const Seeker = shape({
  id: 'id',
  nickname: 'text',
  headimg: 'text?',
  sock_online: 'number',
  /** What they have been doing lately. */
  active_tip: 'text?',
})
export type Seeker = Shaped<typeof Seeker>

const PAGE_LENGTH = 30

/** Those whom a listener could write to: now, and before. */
export function useHelpList() {
  const { listen } = usePageScope()
  const { scrollTo } = usePage()
  /** 0 those who ask now, 1 those from before. */
  const tab = ref(0)
  const category = ref(0)
  /** Undefined until the service answers: their strip keeps its place. */
  const categories = shallowRef<{ id: number; name: string }[]>()
  /** Users to whom the listener has written from this list. */
  const written = reactive(new Set<number>())

  const list = usePagedList({
    key: (seeker: Seeker) => seeker.id,
    filter: () => ({ vip_tab: tab.value + 1, tag_id: category.value }),
    async load(page, filter) {
      if (!$user.getToken()) return { list: [], hasMore: false }
      const reply = await InitialRequest(
        api.POSTHELPPAGELIST,
        { page, limit: PAGE_LENGTH, ...filter },
        { list: [Seeker] },
      )
      const seekers = reply?.data?.list
      return seekers && { list: seekers, hasMore: sentLength(seekers) >= PAGE_LENGTH }
    },
  })

  async function readCategories() {
    if (!$user.getToken()) return
    const Categories = { list: [{ id: 'id', name: 'text' }], open: 'flag' } as const
    const reply = await InitialRequest(api.listHelpCategories, {}, Categories)
    if (reply?.data) categories.value = (reply.data.open && reply.data.list) || []
    else categories.value ??= []
  }

  function startAnew() {
    list.clear()
    scrollTo(0)
  }

  onShow(() => {
    markWritten()
    readCategories()
    // With more than one page on the screen only the next one is read: the listener keeps their place.
    if (list.items.length > PAGE_LENGTH) list.more()
    else list.update()
  })
  onPullDown(() => Promise.all([list.refresh(), readCategories()]))
  listen('inithelpPay', startAnew)
  listen('refreshhelp', startAnew)

  /** Marks the user to whom a message has gone from here. On a weak network it goes after the chat has closed. */
  function markWritten() {
    if (storage.get('helpPage_send') !== 1) return
    const id = Number(storage.get('helpPage_id'))
    if (id) written.add(id)
    storage.remove('helpPage_id')
    storage.remove('helpPage_send')
  }

  return reactive({
    tab,
    category,
    categories,
    written,
    list,

    chooseTab(index: number) {
      tab.value = index
      startAnew()
    },
    chooseCategory(id: number) {
      category.value = id
      startAnew()
    },

    async talk({ id, nickname, headimg }: Seeker) {
      if (!(await $user.loginModal())) return
      introduce(id, nickname, headimg)
      if (await openChat(id, { layer: Layer.HelpList })) storage.set('helpPage_id', id)
    },
  })
}
