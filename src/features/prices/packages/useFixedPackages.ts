import { reactive, shallowReactive } from 'vue'
import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { holds, isUnset } from '@/common/api/shape'
import { FixedPackage, Purpose } from './fixedPackage'
import { openIfNew } from './packageServices'
import { readPackages } from './readPackages'
import { usePackagePrices } from './usePackagePrices'

const kinds = {
  text: { title: '图文套餐', service: 'WZTC' },
  call: { title: '语音套餐', service: 'THTC' },
  video: { title: '视频套餐', service: 'SPTC' },
} as const
type Kind = keyof typeof kinds
const names = Object.keys(kinds) as Kind[]

/** The packages that the service offers to all listeners. `leave` is called for a listener who has never opened any. */
export function useFixedPackages(leave: () => unknown) {
  const lists = shallowReactive<Record<Kind, FixedPackage[]>>({ text: [], call: [], video: [] })

  async function read() {
    const [purpose, text, call, video] = await Promise.all([
      api.POSTLISTENERSETUPPURPOSE({}, Purpose),
      api.POSTLISTENERSETUPPACKAGEWZLIST({}, [FixedPackage]).then((reply) => reply?.data),
      readPackages(api.POSTLISTENERSETUPPACKAGETHLIST(), FixedPackage),
      readPackages(api.POSTLISTENERSETUPPACKAGEVIDEOLIST(), FixedPackage),
    ])
    for (const [kind, list] of Object.entries({ text, call, video })) if (list) lists[kind as Kind] = list
    if (!isUnset(purpose?.data) && !holds(purpose?.data, 'status')) return false
    prices.fillSwitches(purpose?.data?.status ?? {})
    return text && call && video
  }

  const prices = usePackagePrices(names, {
    read,
    prepare: async (kind) => kind && openIfNew(kinds[kind].service),
    send: (): Promise<Answer> =>
      api.POSTLISTENERSETUPPACKAGESAVE({
        item: {
          packagevoice: prices.switches.call ? 1 : 0,
          packagetext: prices.switches.text ? 1 : 0,
          packagevideo: prices.switches.video ? 1 : 0,
          thlist: prices.withTyped(lists.call),
          wzList: prices.withTyped(lists.text),
          spList: prices.withTyped(lists.video),
        },
      }),
  })

  return reactive({
    ...prices,
    lists,
    kinds: names.map((kind) => ({ kind, title: kinds[kind].title })),
    async returnTo() {
      const reply = await api.POSTGETSERVICESTATUS({}, { package_first: 'flag' })
      if (reply) await (reply.data?.package_first ? leave() : prices.form.load())
    },
  })
}
