import { ref } from 'vue'
import { api } from '@/common/api'
import type { Field, FieldOption } from '@/common/api/user'

/** The fields that a person looks for. The first list that arrives stays, with the choices made in it. */
export function useFields() {
  const fields = ref<Field[]>([])

  return {
    fields,

    async load() {
      if (fields.value.length) return
      const reply = await api.POSTUSERTAGGETCATELIST()
      if (!fields.value.length && reply && Array.isArray(reply.data)) fields.value = reply.data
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
