import { reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { newestQuestion } from '@/common/use/newest'
import { together } from '@/common/use/together'
import { $user } from '@/common/user'
import { answer, Visitor } from './visitor'

const MOST = 100

/** What listeners can narrow the list to. */
export const filters = [
  { name: '全部', reply_status: '', order_status: '' },
  { name: '未回复', reply_status: 1, order_status: '' },
  { name: '未下单', reply_status: '', order_status: 1 },
  { name: '已下单', reply_status: '', order_status: 2 },
] as const

/** The latest visitors, as the messages tab shows them. */
export function useVisitors() {
  const list = ref<Visitor[]>([])
  const state = ref<'loading' | 'ready' | 'failed'>('loading')
  const filter = shallowRef<(typeof filters)[number]>(filters[0])
  /** There are older visits, and so many of them have not been seen. */
  const hasOlder = ref(false)
  const olderUnseen = ref(0)

  const [load, outdate] = newestQuestion(async (isNewest) => {
    if (state.value === 'failed') state.value = 'loading'
    const { reply_status, order_status } = filter.value
    const reply = await InitialRequest(
      api.readVisitors,
      { uid: $user.userinfo.id, page: 1, limit: MOST, reply_status, order_status },
      { list: [{ ...Visitor, sunlastshow: 'flag' }], msg_sun: 'count' },
    )
    if (!isNewest()) return
    if (reply?.data?.list) {
      list.value = reply.data.list
      hasOlder.value = reply.data.list[0]?.sunlastshow ?? false
      olderUnseen.value = reply.data.msg_sun
      state.value = 'ready'
    } else if (state.value === 'loading') state.value = 'failed'
  })
  const reload = together(load)

  /** Empties the list first: visitors whom the new filter leaves out must not stand beneath its name. */
  function choose(chosen: (typeof filters)[number]) {
    if (chosen === filter.value && state.value === 'ready') return
    clear()
    filter.value = chosen
    return reload()
  }

  /** Resets the filter, too: users have none, and could not remove one that a listener has left here. */
  function clear() {
    outdate()
    filter.value = filters[0]
    list.value = []
    hasOlder.value = false
    olderUnseen.value = 0
    state.value = 'loading'
  }

  return reactive({
    list,
    state,
    filter,
    hasOlder,
    olderUnseen,
    reload,
    choose,
    clear,
    open: (visitor: Visitor) => answer(visitor, list.value),
    /** The service has been told. */
    markSeen() {
      outdate()
      olderUnseen.value = 0
      for (const visitor of list.value) visitor.status = 1
    },
  })
}
