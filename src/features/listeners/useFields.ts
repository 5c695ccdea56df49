import { ref } from 'vue'
import { api } from '@/common/api'
import type { Field, FieldOption } from '@/common/api/user'
import type { ListState } from '@/common/use/usePagedList'

/** The fields that a person looks for. The first list that arrives stays, with the choices made in it. */
export function useFields() {
  const fields = ref<Field[]>([])
  const state = ref<ListState>('idle')

  return {
    fields,
    state,

    async load() {
      if (fields.value.length || state.value === 'loading') return
      state.value = 'loading'
      const reply = await api.POSTUSERTAGGETCATELIST()
      if (reply && Array.isArray(reply.data)) fields.value = reply.data
      state.value = reply ? 'end' : 'failed'
    },

    /** The whole of a field, or any of its options; never options of two fields. */
    select(field: Field, chosen: FieldOption) {
      for (const other of fields.value) if (other !== field) clear(other)
      const [whole] = field.children ?? []
      const wasWhole = whole?.is_select
      if (chosen === whole) clear(field)
      else if (whole) whole.is_select = false
      chosen.is_select = chosen === whole ? !wasWhole : !chosen.is_select
    },

    reset: () => fields.value.forEach(clear),

    /** What the service narrows a directory to. */
    chosenIds: () =>
      fields.value
        .flatMap(({ id, children = [] }) => children.filter((one) => one.is_select).map((one) => one.id || id))
        .join(),
  }
}

function clear({ children = [] }: Field) {
  for (const option of children) option.is_select = false
}
