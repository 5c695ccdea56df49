import { reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { type Shaped, sentLength, shape } from '@/common/api/shape'
import { hasSucceeded, orArrived } from '@/common/api/success'
import { usePagedList } from '@/common/use/usePagedList'
import { $user } from '@/common/user'
import { events } from '@/platform/events'
import { showModal, showToast } from '@/platform/messages'
import { onShow, usePage } from '@/platform/pages/page'

/** A post of one's own, an answer, or a like for one: the three lists share these members. */
export const OwnEntry = shape({
  help_id: 'id',
  conten: 'kept',
  title: 'text?',
  anonymous: 'flag',
  commentsnum: 'count',
  create_time_stamp: 'value',
  /** The post may still be changed. */
  mindShow: 'flag',

  comments_id: 'id?',
  headimg: 'text?',
  nickname: 'text',
  create_time: 'value',
  /** 1 text, 2 voice. */
  type: 'number',
  time: 'count',
  /** What was answered. */
  headimg2: 'text?',
  nickname2: 'text?',
  conten2: 'kept?',
  adopt_staus: 'number',
  /** Of a like, and who is liked. */
  id: 'id?',
  nickname3: 'text?',
})
export type OwnEntry = Shaped<typeof OwnEntry>

export const tabs = ['我的树洞', '我的回答', '我的赞'] as const
const POSTS = 0
const ANSWERS = 1
export const LIKES = 2
const PAGE_LENGTH = 10

const keyOf = ({ help_id, comments_id, id }: OwnEntry) => `${help_id}-${comments_id ?? 0}-${id ?? 0}`

/** What somebody has written in the tree hole, and what came back. */
export function useMyHelp() {
  const { query, scrollTo } = usePage<'pages/module_my/myhelp'>()
  const tab = ref(Math.min(Number(query.type) || POSTS, LIKES))
  /** Unknown before the service has told. */
  const counts = ref<number[]>()
  /** The id of the newest like that the person has seen; undefined when there is no newer one. */
  const seen = shallowRef<number>()

  const list = usePagedList({
    key: keyOf,
    filter: () => ({ tabactive: tab.value }),
    async load(page, filter) {
      const reply = await api.POSTMYHELPLIST({ ...filter, page }, [OwnEntry])
      return reply?.data && { list: reply.data, hasMore: sentLength(reply.data) >= PAGE_LENGTH }
    },
  })

  async function readCounts() {
    const Counts = { num: 'count', num2: 'count', num3: 'count', biaomax: 'count', biao: 'number' } as const
    const reply = $user.getToken() ? await api.POSTMYHELP({}, Counts) : null
    if (!reply?.data) return
    const { num, num2, num3, biaomax, biao } = reply.data
    counts.value = [num, num2, num3]
    return biao === 1 ? biaomax : undefined
  }

  onShow(async () => {
    if (list.state === 'ready' || list.state === 'end') list.update()
    seen.value = await readCounts()
  })

  /** Entries that are being deleted. */
  const leaving = reactive(new Set<string>())

  async function remove(entry: OwnEntry) {
    const key = keyOf(entry)
    if (leaving.has(key)) return
    leaving.add(key)
    await removeOnce(entry, tab.value, key).finally(() => leaving.delete(key))
  }

  async function removeOnce(entry: OwnEntry, place: number, key: string) {
    const isPost = place === POSTS
    if (!isPost && entry.adopt_staus === 1) return showToast('您的回答已被评为【已采纳解答】，所以不能删除的喔')
    const content = '您是否确定删除该回答信息？\n是请点击“确认”\n否则点击“取消”'
    if (!isPost && !(await showModal({ title: '操作提示', content, confirmText: '确认' }))) return
    const sending = api.POSTDELONE({ id: isPost ? entry.help_id : entry.comments_id, biao: isPost ? '1' : '0' })
    const reply = await orArrived(sending, async () => {
      await list.update()
      return list.items.every((one) => keyOf(one) !== key)
    })
    // What could not be deleted stays in the list, since everybody else still sees it.
    if (!hasSucceeded(reply)) return
    if (reply.msg) showToast(reply.msg, { icon: 'success' })
    list.remove(key)
    if (counts.value) counts.value[place]--
    events.emit('helpPostChanged', { help_id: entry.help_id, change: isPost ? 'removed' : 'counted' })
  }

  return reactive({
    tab,
    counts,
    seen,
    list,
    remove,
    isLeaving: (entry: OwnEntry) => leaving.has(keyOf(entry)),
    canRemove: () => tab.value === POSTS || tab.value === ANSWERS,
    choose(place: number) {
      if (tab.value === LIKES) seen.value = undefined
      tab.value = place
      list.clear()
      scrollTo(0)
      readCounts()
    },
  })
}
