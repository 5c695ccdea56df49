import { computed, shallowRef } from 'vue'
import { api } from '@/common/api'
import { readAs, type Shaped, shape } from '@/common/api/shape'
import { $store } from '@/common/store'
import { usePageLoad } from '@/common/use/usePageLoad'
import { usePage } from '@/platform/pages/page'
import { readList, readSections, type Section } from './sections'

export const HandbookEntry = shape({ id: 'id', img: 'text?', title: 'text', time: 'text' })
export type HandbookEntry = Shaped<typeof HandbookEntry>

/** With the article that stands for it. */
const Category = shape({ name: 'text', typeid: 'value', id: 'id', img: 'text?', title: 'text', time: 'text' })
const options = { needsLogin: true, isLive: true }

/** What a listener should know, by category. */
export function useHandbook() {
  const received = shallowRef<Shaped<typeof Category>[]>([])
  const page = usePageLoad(async () => {
    const reply = await api.POSTMANUAL({}, [{ list: 'text' }])
    if (reply?.data) received.value = readAs([Category], readList(reply.data[0]?.list)) ?? []
    return reply?.data
  }, options)

  /** The first and the third are about money. */
  const categories = computed(() =>
    received.value.filter((_, place) => !($store.hide_payment_ios && (place === 0 || place === 2))),
  )
  return { ...page, categories }
}

/** All articles of one category. */
export function useHandbookCategory() {
  const { query } = usePage()
  const entries = shallowRef<HandbookEntry[]>([])
  const page = usePageLoad(async () => {
    const reply = await api.POSTGETMANUAL({ id: query.id }, { list: 'text' })
    if (reply?.data) entries.value = readAs([HandbookEntry], readList(reply.data.list)) ?? []
    return reply?.data
  }, options)
  return { ...page, entries }
}

interface Paragraph {
  text?: string
}

/** Somebody who broke the rules, why, and what was done. */
interface Case {
  user?: string
  reason?: string
  way?: string
}

export function useHandbookArticle() {
  const { query, title } = usePage()
  const article = shallowRef<{ title: string; paragraphs: Paragraph[]; sections: Section[]; cases: Case[] }>()
  const page = usePageLoad(async () => {
    const reply = await api.POSTGETMANUAL(
      { id: query.id },
      { text: 'text', list: 'text', listone: 'text', userlist: 'text' },
    )
    if (!reply?.data) return
    const { text, list, listone, userlist } = reply.data
    title.value = text
    article.value = {
      title: text,
      paragraphs: readList(list),
      sections: readSections(listone),
      cases: readList(userlist),
    }
    return true
  }, options)
  return { ...page, article, picture: query.img }
}
