import { computed, reactive, ref } from 'vue'
import { origins, residences } from '@/features/profile/places'

/**
 * Chooses native place and residence from one sheet. Only what was tapped counts: "确认" without a tap empties the field.
 */
export function usePlaces(fields: { province: string; address: string }) {
  const purpose = ref<'province' | 'address'>('province')
  const isOpen = ref(false)
  const marked = ref(-1)
  const choices = computed(() => (purpose.value === 'province' ? origins : residences))

  return reactive({
    isOpen,
    choices,
    title: computed(() => (purpose.value === 'province' ? '籍贯' : '居住地')),
    marked: computed(() => choices.value[marked.value]),

    open(kind: 'province' | 'address') {
      purpose.value = kind
      isOpen.value = true
    },
    mark(place: string) {
      marked.value = choices.value.indexOf(place)
    },
    confirm(place = '') {
      fields[purpose.value] = place
      isOpen.value = false
    },
  })
}
