import { ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { usePageLoad } from '@/common/use/usePageLoad'
import { usePage } from '@/platform/pages/page'
import { Agreement, readList, readSections, type Section } from './sections'

const Row = shape({ user1: 'text', reason1: 'text' })

/** The service wants this one asked for with a type. */
const TEENAGE_AGREEMENT = 40

/** The text that the page's address names: by `id`, or with any `type` but 1 the wallet's agreement. */
export function useAgreementText() {
  const { query, title } = usePage()
  const sections = ref<Section[]>([])
  /** A table of two columns; the first row is its heading. */
  const rows = ref<Shaped<typeof Row>[]>([])
  const further = ref<Section[]>([])

  const { state, load } = usePageLoad(async () => {
    const reply = await ask(query)
    if (!reply?.data) return

    const { text, list, userlist, listone } = reply.data
    title.value = text
    sections.value = readSections(list)
    rows.value = readList(Row, userlist)
    further.value = readSections(listone)
    return sections.value.length || rows.value.length || further.value.length
  })

  return { state, sections, rows, further, load }
}

function ask({ id = '', type = '1' }: Record<string, string>) {
  if (Number(type) !== 1) return api.POSTGETAGREEMENTBYTYPE({ type: 3 }, Agreement)
  return api.POSTGETMANUA(Number(id) === TEENAGE_AGREEMENT ? { id, type: 5 } : { id }, Agreement)
}
