import { computed, shallowRef } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { $store } from '@/common/store'
import { usePageLoad } from '@/common/use/usePageLoad'
import { usePage } from '@/platform/pages/page'
import { readList, readSections, type Section } from './sections'

export const HandbookEntry = shape({ id: 'id', img: 'text?', title: 'text', time: 'text' })
export type HandbookEntry = Shaped<typeof HandbookEntry>

/** A category, with the article that is shown for it. */
const Category = shape({ name: 'text', typeid: 'value', id: 'id', img: 'text?', title: 'text', time: 'text' })
const options = { needsLogin: true, isLive: true }

/** A list without entries, as JSON. Any other text that gives none could not be read. */
const isNothing = (json = '') => json === '' || json === '[]'

/** What a listener should know, by category. */
export function useHandbook() {
  const received = shallowRef<Shaped<typeof Category>[]>([])
  const page = usePageLoad(async () => {
    const reply = await api.POSTMANUAL({}, [{ list: 'kept' }])
    const sent = reply?.data?.[0]?.list
    const list = readList(Category, sent)
    if (!reply?.data || (!isNothing(sent) && !list.length)) return
    received.value = list
    return true
  }, options)

  /** The first and the third category are about money: they go where prices are hidden. */
  const categories = computed(() =>
    received.value.filter((_, place) => !($store.hide_payment_ios && (place === 0 || place === 2))),
  )
  return { ...page, categories }
}

/** All articles of one category. */
export function useHandbookCategory() {
  const { query } = usePage<'pages/module_my/andmore'>()
  const entries = shallowRef<HandbookEntry[]>([])
  const page = usePageLoad(async () => {
    const reply = await api.POSTGETMANUAL({ id: query.id }, { list: 'kept' })
    const sent = reply?.data?.list
    const list = readList(HandbookEntry, sent)
    if (!reply?.data || (!isNothing(sent) && !list.length)) return
    entries.value = list
    return true
  }, options)
  return { ...page, entries }
}

const Paragraph = shape({ text: 'text' })
/** Somebody who broke the rules, why, and what was done. */
const Case = shape({ user: 'text', reason: 'text', way: 'text' })

interface Article {
  title: string
  paragraphs: Shaped<typeof Paragraph>[]
  sections: Section[]
  cases: Shaped<typeof Case>[]
}

export function useHandbookArticle() {
  const { query, title } = usePage<'pages/module_my/andmore'>()
  const article = shallowRef<Article>()
  const page = usePageLoad(async () => {
    const reply = await api.POSTGETMANUAL(
      { id: query.id },
      { text: 'text', list: 'kept', listone: 'kept', userlist: 'kept' },
    )
    if (!reply?.data) return
    const { text, list, listone, userlist } = reply.data
    const paragraphs = readList(Paragraph, list)
    const sections = readSections(listone)
    const cases = readList(Case, userlist)
    const isPicture = text && [list, listone, userlist].every(isNothing)
    if (!paragraphs.length && !sections.length && !cases.length && !isPicture) return
    title.value = text
    article.value = { title: text, paragraphs, sections, cases }
    return true
  }, options)
  return { ...page, article, picture: query.img }
}
