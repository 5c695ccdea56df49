import { computed, reactive, ref, shallowRef } from 'vue'
import type { Reply } from '@/common/api/reply'
import { anew } from '@/common/use/anew'
import { useForm } from '@/common/use/useForm'
import { withFee } from '@/features/prices/fee'
import { showToast } from '@/platform/messages'
import { type Length, lengths, type SessionKind, type SessionRecord, usual, type Value } from './sessionKinds'

/** Single services of one kind: each length has a switch, and a price that is changed in a dialog. */
export function useSessionPage({ name, read, send }: SessionKind) {
  const records = shallowRef<SessionRecord[]>()
  const fields = reactive({
    ...{ price15: usual[15], price30: usual[30], price60: usual[60] },
    ...{ minutes15: 0, minutes30: 0, minutes60: 0 },
  })
  const current = () =>
    lengths.map((length) => ({ price: fields[`price${length}`], minutes: fields[`minutes${length}`] }))

  const form = useForm({
    fields,
    isShared: true,
    read: anew(load),
    mayGo() {
      const before = records.value
      const isChanged = current().some(
        ({ price, minutes }, at) =>
          Number(price) !== Number(before?.[at].price ?? '') || (minutes === 0) !== (before?.[at].minutes === 0),
      )
      if (!isChanged) showToast(`${name}服务未修改`)
      return isChanged && before !== undefined
    },
    send: () => send(current()),
    onTaken,
  })

  async function load() {
    const loaded = await read()
    if (!loaded) return
    records.value = loaded
    for (const length of lengths) if (!isEditing.value || length !== edited.value) delete written[length]
    const parts = lengths.flatMap((length, at) => [
      [`price${length}`, loaded[at].price ?? ''],
      [`minutes${length}`, loaded[at].minutes],
    ])
    return Object.fromEntries(parts) as typeof fields
  }

  async function onTaken({ msg }: Reply): Promise<void> {
    showToast(msg || '保存成功')
    await form.load()
  }

  /** What the listener has typed in each dialog. It is still there when they close the dialog without confirming. */
  const written = reactive<Partial<Record<Length, Value>>>({})
  const edited = ref<Length>(15)
  const isEditing = ref(false)
  const typed = computed({
    get: () => written[edited.value] ?? fields[`price${edited.value}`],
    set(price) {
      written[edited.value] = price
    },
  })

  return reactive({
    form,
    /** Signed out, people see what is usual. To save it leads to the log-in. */
    state: computed(() => (form.state === 'signedOut' ? 'ready' : form.state)),
    name,
    rows: computed(() =>
      lengths.map((length, at) => ({
        length,
        title: `${length}分钟${name}服务`,
        isOn: fields[`minutes${length}`] !== 0,
        price: fields[`price${length}`],
        priceWithFee: withFee(fields[`price${length}`]),
        isWaiting: records.value?.[at].status === 0,
      })),
    ),
    setOn(length: Length, isOn: boolean) {
      fields[`minutes${length}`] = isOn ? 1 : 0
    },
    edited,
    isEditing,
    edit(length: Length) {
      edited.value = length
      isEditing.value = true
    },
    typed,
    typedWithFee: computed(() => withFee(typed.value)),
    takeOver() {
      fields[`price${edited.value}`] = typed.value
      isEditing.value = false
    },
  })
}
