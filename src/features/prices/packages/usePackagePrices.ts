import { computed, reactive, shallowReactive } from 'vue'
import type { Answer } from '@/common/api/reply'
import { hasSucceeded, tellFailure } from '@/common/api/success'
import { anew } from '@/common/use/anew'
import { usePageLoad } from '@/common/use/usePageLoad'
import { showToast } from '@/platform/messages'
import type { FixedPackage } from './fixedPackage'

interface Options<Kind extends string> {
  /** Truthy once all of them are there. */
  read(): Promise<unknown>
  /** Read at every show. */
  isLive?: boolean
  /** Sends all switches and prices as they stand. */
  send(): Promise<Answer>
  /** What has to come before a switch is saved. */
  prepare(kind: Kind | undefined, wasOn: boolean): Promise<unknown>
}

/**
 * Packages that are priced in a list, under switches that save by themselves, with all typed prices. What is typed
 * stays until the service has it; a switch that it does not take goes back.
 */
export function usePackagePrices<Kind extends string>(
  kinds: readonly Kind[],
  { read, isLive, send, prepare }: Options<Kind>,
) {
  const readAnew = anew(read)
  const { state, load } = usePageLoad(readAnew, { needsLogin: true, isLive })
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
    if (!(await readAnew())) {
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
    form: reactive({ state, load, isBusy: computed(() => saving.has(undefined)), submit: () => save() }),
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
