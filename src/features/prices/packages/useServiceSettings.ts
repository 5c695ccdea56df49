import { computed, reactive, ref, shallowReactive } from 'vue'
import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { holds, isUnset } from '@/common/api/shape'
import { withFee } from '@/features/prices/fee'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { FixedPackage, Purpose } from './fixedPackage'
import { openIfNew, type PackageService } from './packageServices'
import { readPackages } from './readPackages'
import { usePackagePrices } from './usePackagePrices'

/** The most packages that a listener can design. */
const MOST_DESIGNED = 6
/** The request marks new prices by their place in the list, for the first three packages only. */
const FLAGS = 3

type Kind = 'call' | 'text'
const variants = {
  taocan: { title: '套餐服务', name: '套餐', services: { call: 'THTC', text: 'WZTC' } },
  mingli: { title: '命理服务', name: '命理', services: { call: 'THML', text: 'WZML' } },
} as const
type Variant = (typeof variants)[keyof typeof variants]

/** The categories of packages that a listener has on sale, with the deposits behind them. */
export function useServiceSettings() {
  const { type = '' } = usePage<'pages/module_my/set_server'>().query
  const variant: Variant | undefined = type === 'taocan' || type === 'mingli' ? variants[type] : undefined
  const isGrowth = type === 'taocan'
  const lists = shallowReactive<Record<'call' | 'text' | 'designed', FixedPackage[]>>({
    call: [],
    text: [],
    designed: [],
  })
  const hasRefund = ref(false)

  async function read() {
    if (!variant) return true
    const [purpose, text, call, designed] = await Promise.all([
      (isGrowth ? api.POSTLISTENERSETUPPURPOSE : api.POSTLISTENERSETUPNUMEROLOGYPURPOSE)({}, Purpose),
      (isGrowth ? api.POSTLISTENERSETUPPACKAGEWZLIST : api.POSTLISTENERSETUPNUMEROLOGYWZLIST)({}, [FixedPackage]).then(
        (reply) => reply?.data,
      ),
      isGrowth ? readPackages(api.POSTLISTENERSETUPPACKAGETHLIST(), FixedPackage) : [],
      isGrowth ? readPackages(api.POSTLISTENERSETUPPACKAGELIST(), FixedPackage) : [],
    ])
    Object.assign(lists, { text: text ?? lists.text, call: call ?? lists.call, designed: designed ?? lists.designed })
    if (!isUnset(purpose?.data) && !holds(purpose?.data, 'status')) return false
    prices.fillSwitches(purpose?.data?.status ?? {})
    hasRefund.value = purpose?.data?.refundstatus === true
    return text && call && designed
  }

  /** The switch that was tapped last, and whether it was on before. */
  let last: { service: PackageService; wasOn: boolean } | undefined
  const prices = usePackagePrices<Kind>(['call', 'text'], {
    read,
    isLive: true,
    prepare(kind, wasOn) {
      if (kind && variant) last = { service: variant.services[kind], wasOn }
      return openIfNew(last?.service ?? '', last?.wasOn === false)
    },
    send(): Promise<Answer> {
      const item = {
        packagevoice: prices.switches.call ? 1 : 0,
        packagetext: prices.switches.text ? 1 : 0,
        thlist: withOwnPrices(callPackages().filter(({ is_define }) => is_define !== 1)),
        wzList: withOwnPrices(lists.text),
      }
      if (!isGrowth) return api.POSTLISTENERSETUPNUMEROLOGYSAVE({ item })
      const flags = { thsfxg: flagsOf(callPackages()), wzsfxg: flagsOf(lists.text) }
      return api.POSTLISTENERSETUPPACKAGESAVE({ item: { ...item, ...flags } })
    },
  })

  const callPackages = () => [...lists.call, ...lists.designed]
  const isTyped = ({ id }: FixedPackage) => id in prices.typed
  const withOwnPrices = (list: FixedPackage[]) =>
    prices
      .withTyped(list)
      .map((entry) => (isTyped(entry) ? { ...entry, tax_price: Math.max(0, Number(entry.price) || 0) } : entry))
  const flagsOf = (list: FixedPackage[]) =>
    Array.from({ length: FLAGS }, (_, at) => ({ zhi: list[at] && isTyped(list[at]) ? 1 : 0 }))

  const hasPrice = ({ is_define }: FixedPackage) => isGrowth && is_define === 0

  return reactive({
    ...prices,
    title: variant?.title ?? '设置',
    note: variant?.name,
    categories: computed(() => {
      const call = { kind: 'call' as const, title: '通话套餐', list: callPackages() }
      const text = { kind: 'text' as const, title: '文字套餐', list: lists.text }
      return variant ? [...(isGrowth ? [call] : []), text] : []
    }),
    hasPrice,
    /** What visitors pay. */
    priceWithFee: (entry: FixedPackage) => (isTyped(entry) ? withFee(prices.typed[entry.id]) : entry.tax_price),
    canAdd: computed(() => isGrowth && lists.designed.length < MOST_DESIGNED),
    edit(cate: Kind, entry?: FixedPackage) {
      if (!entry || !hasPrice(entry))
        return pages.push('pages/module_my/server_edit', { type, id: entry?.id ?? 0, cate })
    },
    openRefund: () =>
      hasRefund.value ? pages.push('pages/module_my/refund_bzj', { type }) : pages.push('pages/module_my/bill_bjz'),
  })
}
