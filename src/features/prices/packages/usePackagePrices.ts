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
  /** Runs before a switch is saved, for example to open a service that the listener has never sold. */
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
  const { state, load, ...page } = usePageLoad(readAnew, { needsLogin: true, isLive, sends: 'packagePrices' })
  /** The switches on the screen: as the service holds them, or as the listener has just tapped them. */
  const switches = reactive(Object.fromEntries(kinds.map((kind) => [kind, false]))) as Record<Kind, boolean>
  const typed = reactive<Record<number, string>>({})
  /** Switches whose change is being saved; undefined stands for the page's own button. */
  const saving = shallowReactive(new Set<Kind | undefined>())

  /** Each request sends all switches and prices, so one waits for the other. */
  let last: Promise<unknown> = Promise.resolve()
  function save(kind?: Kind) {
    if (saving.has(kind)) return
    saving.add(kind)
    const run = () => page.send(() => change(kind)).finally(() => saving.delete(kind))
    last = last.then(run, run)
    return last
  }

  async function change(kind?: Kind) {
    const wasOn = kind ? switches[kind] : false
    const goBack = () => {
      if (kind) switches[kind] = wasOn
    }
    if (kind) switches[kind] = !wasOn
    // All switches and prices are sent together: those that were changed on another phone are read first.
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
      // The change may have been saved all the same, and a service may have been opened for it: reads how all stands.
      if (kind || reply === null) await load()
      return
    }
    for (const id in sent) if (typed[id] === sent[id]) delete typed[id]
    await load()
    showToast('保存成功', { icon: 'success' })
  }

  const isSending = computed(() => saving.has(undefined))
  return {
    form: reactive({ state, load, isSending, isBusy: isSending, submit: () => save() }),
    switches,
    save,
    saving,
    typed,
    priceOf: ({ id, price }: FixedPackage) => typed[id] ?? price,
    type(id: number, price: string | number | undefined) {
      typed[id] = String(price ?? '')
    },
    /** Leaves out the switches that are being saved: the service does not know their new state yet. */
    fillSwitches(read: Partial<Record<Kind, boolean>>) {
      for (const kind of kinds) if (!saving.has(kind)) switches[kind] = read[kind] ?? false
    },
    withTyped: (list: FixedPackage[]) =>
      list.map((entry) => (entry.id in typed ? { ...entry, price: typed[entry.id] } : entry)),
  }
}
