import { reactive, shallowReactive } from 'vue'
import type { Answer } from '@/common/api/reply'
import { readAs, type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded, tellFailure } from '@/common/api/success'
import { showToast } from '@/platform/messages'

/** A package that the service offers to all listeners, with this one's price. */
export const FixedPackage = shape({
  id: 'id',
  title: 'text',
  price: 'value',
  /** With the service's fee. */
  tax_price: 'value',
  /** 0 waits for its review, 2 was refused. */
  status: 'number',
  is_define: 'number',
  type: 'text?',
  time: 'value',
})
export type FixedPackage = Shaped<typeof FixedPackage>

/** A success without a list has none. */
export const readList = <Entry>(reply: Answer, read: (data: unknown) => Entry[] | undefined) =>
  reply ? (Array.isArray(reply.data) ? read(reply.data) : []) : undefined
export const asFixed = (data: unknown) => readAs([FixedPackage], data)

interface Options<Kind extends string> {
  /** Sends all switches and prices as they stand. */
  send(): Promise<Answer>
  /** Truthy once all of them are there. */
  read(): Promise<unknown>
  load(): unknown
  /** What has to come before a switch is saved. */
  prepare(kind: Kind | undefined, wasOn: boolean): Promise<unknown>
}

/**
 * Packages that are priced in a list, under switches that save by themselves, with all typed prices. What is typed
 * stays until the service has it; a switch that it does not take goes back.
 */
export function usePackagePrices<Kind extends string>(
  kinds: readonly Kind[],
  { send, read, load, prepare }: Options<Kind>,
) {
  /** As the service holds them, and as they are being saved. */
  const switches = reactive(Object.fromEntries(kinds.map((kind) => [kind, false]))) as Record<Kind, boolean>
  const typed = reactive<Record<number, string>>({})
  /** The switches that have been tapped and are not saved yet; nothing stands for the page's button. */
  const saving = shallowReactive(new Set<Kind | undefined>())

  /** One after the other, since each sends all of them. */
  let last: Promise<unknown> = Promise.resolve()
  function save(kind?: Kind) {
    if (saving.has(kind)) return
    saving.add(kind)
    const run = () => change(kind).finally(() => saving.delete(kind))
    last = last.then(run, run)
    return last
  }

  async function change(kind?: Kind) {
    const wasOn = kind ? switches[kind] : false
    const goBack = () => {
      if (kind) switches[kind] = wasOn
    }
    if (kind) switches[kind] = !wasOn
    // All is sent, and some of it may have been changed elsewhere.
    if (!(await read())) {
      goBack()
      return tellFailure(null)
    }
    await prepare(kind, wasOn)
    const sent = { ...typed }
    const reply = await send()
    if (kind) saving.delete(kind)
    if (!hasSucceeded(reply)) {
      goBack()
      // It may have been saved all the same, and what was new is open now.
      if (kind || reply === null) await load()
      return
    }
    for (const id in sent) if (typed[id] === sent[id]) delete typed[id]
    await load()
    showToast('保存成功', { icon: 'success' })
  }

  return {
    switches,
    save,
    saving,
    typed,
    priceOf: ({ id, price }: FixedPackage) => typed[id] ?? price,
    type(id: number, price: string | number | undefined) {
      typed[id] = String(price ?? '')
    },
    /** While a switch is on its way, what is read does not know of it yet. */
    fillSwitches(read: Partial<Record<Kind, boolean>>) {
      for (const kind of kinds) if (!saving.has(kind)) switches[kind] = read[kind] ?? false
    },
    withTyped: (list: FixedPackage[]) =>
      list.map((entry) => (entry.id in typed ? { ...entry, price: typed[entry.id] } : entry)),
  }
}

/** Which of them are on sale, and whether a deposit can be refunded. */
export const Purpose = shape({ status: { call: 'flag', text: 'flag', video: 'flag' }, refundstatus: 'flag' })
