import { reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { tellFailure } from '@/common/api/success'
import { onReconnect } from '@/common/use/onReconnect'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { onShow } from '@/platform/pages/page'
import { Exam } from './exam'
import { useExamList } from './useExamList'

const Banner = { id: 'id?', image: 'text!', url_xcx: 'text?' } as const
export const Category = { id: 'id', name: 'text', cover: 'text?' } as const

const HOT = { limit: 3, page: 1, is_host: 1 } as const

/** Everything about tests on one page. Each part stands by itself, and is read again if it did not come. */
export function useExamsHome() {
  const hot = useBlock(() => readHot(0))
  const banners = useBlock(async () => (await api.POSTEXAMBANNERLIST({ type: 2 }, [Banner]))?.data)
  const categories = useBlock(async () => (await api.POSTEXAMMENULIST({}, [Category]))?.data)

  const order = ref(1)
  const list = useExamList(5, () => ({ is_random: 0, is_host: 1, order_type: order.value }))

  const [shuffle, isShuffling] = useOneAtATime(async () => {
    const others = await readHot(1)
    if (others) hot.value = others
    else tellFailure(null)
  })

  return reactive({ hot, banners, categories, order, list, shuffle, isShuffling })
}

const readHot = async (is_random: 0 | 1) =>
  (await api.POSTEXAMPAGERLIST({ ...HOT, is_random }, { list: [Exam] }))?.data?.list

function useBlock<Content>(read: () => Promise<Content | undefined>) {
  /** Null when it did not come. */
  const content = shallowRef<Content | null>()
  async function load() {
    if (content.value) return
    content.value = undefined
    content.value = (await read()) ?? null
  }
  onShow(load)
  onReconnect(load)
  return content
}
