import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { useApplyOnce } from '@/common/use/useApplyOnce'
import { useWholeList } from '@/common/use/useWholeList'

/** Every half hour of a day. */
const slots = Array.from({ length: 48 }, (_, at) => `${String(at >> 1).padStart(2, '0')}:${at % 2 ? '30' : '00'}`)
const columnOf = (texts: string[]) => texts.map((text) => ({ text, value: text }))

const readRests = () => api.POSTRESTINDEX({}, [{ id: 'id', start_time: 'text', end_time: 'text' }])

/** The hours in which a listener is not disturbed, each day. */
export function useRests() {
  const { items, change, remove, ...list } = useWholeList(readRests)
  // When no answer comes, the list tells whether the rest has arrived: it must not be there twice.
  const { apply } = useApplyOnce({
    name: 'rest',
    count: async () => (await readRests())?.data?.length,
    send: (times: { start_time: string; end_time: string }) => api.POSTRESTCREATE(times),
  })
  type Rest = (typeof items.value)[number]
  const isOpen = ref(false)
  const edited = ref<number>()
  /** Where the wheels stand: start, a word, end. */
  const picked = ref<string[]>([])

  function open({ id, start_time, end_time }: Partial<Rest> = {}) {
    edited.value = id
    picked.value = [slotOf(start_time), '至', slotOf(end_time)]
    isOpen.value = true
  }

  return reactive({
    ...list,
    rests: items,
    isOpen,
    picked,
    columns: [slots, ['至'], slots].map(columnOf),
    add: () => open(),
    edit: (rest: Rest) => open(rest),
    remove: (id: number) => remove({ id }, () => api.POSTRESTDELETE({ id })),
    async save() {
      const [start_time, , end_time] = picked.value
      const times = { start_time, end_time }
      const id = edited.value
      if (await change(() => (id ? api.POSTRESTUPDATE({ ...times, id }) : apply(times)))) isOpen.value = false
    },
  })
}

/** A time off the grid stands at the slot before it. */
const slotOf = (time = '00:00') => slots.findLast((slot) => slot <= time) ?? slots[0]
