import { computed, reactive, ref } from 'vue'
import { educations, families } from '@/features/profile/otherInfo'

const lists = {
  city: { title: '婚姻状况', choices: families },
  education: { title: '学历', choices: educations },
}
type Name = keyof typeof lists

/**
 * The lists of the profile step. Each shows only what was tapped in it just now; "确认" without a tap empties the field.
 */
export function useProfileChoices(fields: Record<Name, string>) {
  const name = ref<Name>('city')
  const isOpen = ref(false)
  const marks = reactive<Partial<Record<Name, string>>>({})

  return reactive({
    isOpen,
    list: computed(() => lists[name.value]),
    marked: computed(() => marks[name.value]),

    open(wanted: Name) {
      name.value = wanted
      isOpen.value = true
    },
    mark(choice: string) {
      marks[name.value] = choice
    },
    confirm(choice = '') {
      fields[name.value] = choice
      isOpen.value = false
    },
  })
}
