import { computed, reactive, ref } from 'vue'
import { showToast } from '@/platform/messages'

const parts = ['year', 'month', 'day'] as const
type Part = (typeof parts)[number]
export interface PartedDate {
  year: string
  month: string
  day: string
}

const FIRST_YEAR = 2000
const count = (length: number) => Array.from({ length }, (_, at) => String(at + 1))
const two = (part: string) => part.padStart(2, '0')

/** 2019-03-05, or as much of it as there is and can be read. */
export function readDate(text = ''): PartedDate {
  const [, year = '', month = '', day = ''] = /^(\d{4})(?:-(\d\d?))?(?:-(\d\d?))?/.exec(text) ?? []
  return { year, month, day }
}
export const writeDate = ({ year, month, day }: PartedDate) =>
  year && month && day ? `${year}-${two(month)}-${two(day)}` : ''

/** Years of practice; nothing without a year. */
export const yearsSince = ({ year }: PartedDate) =>
  year ? Math.max(1, new Date().getFullYear() - Number(year) - 1) : ''

const daysOf = ({ year, month }: PartedDate) => count(new Date(Number(year), Number(month), 0).getDate())

/** Chooses year, month and day one after another. */
export function useDateParts(fields: { date: PartedDate }) {
  const isOpen = ref(false)
  const part = ref<Part>('year')
  const now = new Date().getFullYear()

  const choices = computed(() => {
    if (part.value === 'year') return count(now - FIRST_YEAR + 1).map((_, at) => String(now - at))
    return part.value === 'month' ? count(12) : daysOf(fields.date)
  })

  return reactive({
    isOpen,
    choices,
    /** The list opens where the date is. */
    chosen: computed(() => choices.value.find((one) => Number(one) === Number(fields.date[part.value]))),

    open(wanted: Part) {
      const { year, month } = fields.date
      if (wanted !== 'year' && !year) return showToast('请先选择年份')
      if (wanted === 'day' && !month) return showToast('请先选择月份')
      part.value = wanted
      isOpen.value = true
    },
    confirm(choice: string) {
      const date = { ...fields.date, [part.value]: choice }
      // The 31st is gone in a shorter month.
      if (date.month && Number(date.day) > daysOf(date).length) date.day = ''
      fields.date = date
      isOpen.value = false
    },
  })
}
