import { ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import type { ListState } from '@/common/use/usePagedList'

const FieldOption = shape({ id: 'id', name: 'text', is_select: 'flag' })
/** 0 stands for the whole field. */
export type FieldOption = Shaped<typeof FieldOption>

/** An area of expertise. One without options only has its place in the menu. */
const Field = shape({ ...FieldOption, children: [FieldOption] })
export type Field = Shaped<typeof Field>

/** The fields that a person looks for. The first list that arrives stays, with the choices made in it. */
export function useFieldFilter() {
  const fields = ref<Field[]>([])
  const state = ref<ListState>('idle')

  return {
    fields,
    state,

    async load() {
      if (fields.value.length || state.value === 'loading') return
      state.value = 'loading'
      const reply = await api.POSTUSERTAGGETCATELIST({}, [Field])
      if (reply?.data) fields.value = reply.data
      state.value = reply?.data ? 'end' : 'failed'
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
