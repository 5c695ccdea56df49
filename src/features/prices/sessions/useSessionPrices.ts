import { reactive, shallowRef } from 'vue'
import { api } from '@/common/api'
import { holds, isUnset, type Shaped, shape } from '@/common/api/shape'
import { anew } from '@/common/use/anew'
import { useForm } from '@/common/use/useForm'
import { showToast } from '@/platform/messages'

const SessionPrices = shape({
  price15: 'value',
  price15_status: 'number',
  price30: 'value',
  price30_status: 'number',
  price60: 'value',
  price60_status: 'number',
  open: 'raw',
})
type SessionPrices = Shaped<typeof SessionPrices>

const kinds = { text: '图文', call: '语音', video: '视频' }
const readings = { text: api.POSTTEXTSERVICES, call: api.POSTCALLSERVICE, video: api.POSTSETUPVIDEOSERVICE }
type Kind = keyof typeof kinds
const lengths = [15, 30, 60] as const
type Part = `price${(typeof lengths)[number]}` | 'open'
type Value = string | number
/** The switch as it came, until somebody has moved it. */
type Fields = Record<`${Kind}_price${(typeof lengths)[number]}`, Value> & Record<`${Kind}_open`, unknown>

const names = Object.keys(kinds) as Kind[]
const parts = ['price15', 'price30', 'price60', 'open'] as const
const unset: SessionPrices = { price15: '', price30: '', price60: '', open: 0 }

/** What single services of each kind cost. All of them are saved together. */
export function useSessionPrices() {
  const records = shallowRef<Record<Kind, SessionPrices>>()

  const fields = reactive(fieldsFrom(() => ''))

  const form = useForm({
    fields,
    isShared: true,
    read: anew(async () => {
      const read: Partial<Record<Kind, SessionPrices>> = {}
      for (const kind of names) {
        const data = (await readings[kind]({}, SessionPrices))?.data
        const record = isUnset(data) ? unset : data
        if (!holds(record, ...parts)) return
        read[kind] = record
      }
      const loaded = read as Record<Kind, SessionPrices>
      records.value = loaded
      return fieldsFrom((kind, part) => loaded[kind][part] ?? '')
    }),
    mayGo() {
      const isChanged = names.some((kind) =>
        parts.some((part) => Number(fields[`${kind}_${part}`]) !== Number(records.value?.[kind][part] ?? '')),
      )
      if (!isChanged) showToast('单次服务未修改')
      return isChanged
    },
    send: (fields) =>
      api.POSTSETUPONCESERVICES({
        text: group(fields, 'text'),
        call: group(fields, 'call'),
        video: group(fields, 'video'),
      }),
    onTaken,
  })
  async function onTaken(): Promise<void> {
    await form.load()
    showToast('操作成功', { icon: 'success' })
  }

  return reactive({
    form,
    kinds: names.map((kind) => ({ kind, title: kinds[kind] })),
    lengths,
    isOn: (kind: Kind) => Number(fields[`${kind}_open`]) > 0,
    setOn(kind: Kind, isOn: boolean) {
      fields[`${kind}_open`] = isOn
    },
    isWaiting: (kind: Kind, length: (typeof lengths)[number]) => records.value?.[kind][`price${length}_status`] === 0,
  })
}

const fieldsFrom = (find: (kind: Kind, part: Part) => unknown) =>
  Object.fromEntries(names.flatMap((kind) => parts.map((part) => [`${kind}_${part}`, find(kind, part)]))) as Fields

const group = (fields: Fields, kind: Kind) => ({
  price: {
    price15: Number(fields[`${kind}_price15`]),
    price30: Number(fields[`${kind}_price30`]),
    price60: Number(fields[`${kind}_price60`]),
  },
  open: fields[`${kind}_open`],
})
