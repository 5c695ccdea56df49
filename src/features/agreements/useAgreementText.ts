import { ref } from 'vue'
import { api } from '@/common/api'
import { usePageLoad } from '@/common/use/usePageLoad'
import { usePage } from '@/platform/pages/page'
import { Agreement, readList, readSections, type Section } from './sections'

/** The service wants this one asked for with a type. */
const TEENAGE_AGREEMENT = 40

/** The text that the page's address names: by `id`, or with any `type` but 1 the wallet's agreement. */
export function useAgreementText() {
  const { query, title } = usePage()
  const sections = ref<Section[]>([])
  /** A table of two columns; the first row is its heading. */
  const rows = ref<{ user1: string; reason1: string }[]>([])
  const further = ref<Section[]>([])

  const { state, load } = usePageLoad(async () => {
    const reply = await ask(query)
    if (!reply?.data) return

    const { text, list, userlist, listone } = reply.data
    try {
      sections.value = readSections(list)
      rows.value = readList(userlist)
      title.value = text
      further.value = readSections(listone)
    } catch (error) {
      console.warn('Only a part of this agreement can be read', error)
    }
    return true
  })

  return { state, sections, rows, further, load }
}

function ask({ id = '', type = '1' }: Record<string, string>) {
  if (Number(type) !== 1) return api.POSTGETAGREEMENTBYTYPE({ type: 3 }, Agreement)
  return api.POSTGETMANUA(Number(id) === TEENAGE_AGREEMENT ? { id, type: 5 } : { id }, Agreement)
}
