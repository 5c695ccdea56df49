import { computed, reactive, ref } from 'vue'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { showToast } from '@/platform/messages'
import { type Choice, countChildren, toggleChild, toggleField } from './choice'
import { type Field, isOwn } from './field'

export const LONGEST_NAME = 6

interface Options {
  /** All that is offered, own fields included. */
  fields(): Field[]
  /** Why a field can be neither chosen nor dropped. */
  refuse?(field: Field): string | undefined
  /** False when it has failed: the name stays in its field. */
  add(name: string): unknown
  /** Own fields that are not chosen can be deleted after a long press. */
  remove?(field: Field): unknown
}

/** Chooses among fields; `fields.choice` of the form holds what is chosen. `FieldPicker.vue` draws it. */
export function useFieldPicker(form: { choice: Choice }, { fields, refuse, add, remove }: Options) {
  /** Only one field shows what is within it. */
  const openId = ref(0)
  const name = ref('')
  const removableId = ref(0)

  const isFieldChosen = (id: number) => form.choice.some((field) => field.id === id)

  function take(next: ReturnType<typeof toggleField>) {
    if ('choice' in next) form.choice = next.choice
    else showToast(next.complaint)
  }

  const [removeOnce] = useOneAtATime(async (field: Field) => {
    if (await remove?.(field)) removableId.value = 0
  })
  const [addOnce] = useOneAtATime(async () => {
    const text = name.value.trim()
    if (!text) return showToast('请输入您的领域名称')
    if (fields().some((field) => field.name === text)) return showToast('输入的技能已存在，请重新输入')
    if (await add(text)) name.value = ''
  })

  return reactive({
    fields: computed(fields),
    openId,
    name,
    removableId,
    count: computed(() => countChildren(form.choice)),
    /** Its place among what was chosen, from 1 on; 0 when it was not. */
    placeOf: (id: number) => form.choice.findIndex((field) => field.id === id) + 1,
    isChosen: (fieldId: number, id: number) =>
      form.choice.some((field) => field.id === fieldId && field.children.includes(id)),

    toggle(field: Field) {
      removableId.value = 0
      const complaint = refuse?.(field)
      if (complaint) showToast(complaint)
      else take(toggleField(form.choice, field.id))
    },
    toggleChild(field: Field, id: number) {
      removableId.value = 0
      take(toggleChild(form.choice, field.id, id))
    },
    unfold(field: Field) {
      removableId.value = 0
      openId.value = openId.value === field.id ? 0 : field.id
    },

    /** A finger rests on a field. False where that is no more than a slow tap. */
    press(id: number) {
      if (!remove) return false
      const field = fields().find((one) => one.id === id)
      removableId.value = field && isOwn(field) && !isFieldChosen(id) ? id : 0
    },
    remove: removeOnce,
    add: addOnce,
  })
}
