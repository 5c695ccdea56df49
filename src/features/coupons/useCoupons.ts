import { ref, watch } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePagedList } from '@/common/use/usePagedList'
import { $user } from '@/common/user'
import { openChat } from '@/features/chat/openChat'
import { pages } from '@/platform/pages/stack'

export const OwnCoupon = shape({
  id: 'id',
  /** 1 pays for a talk with whoever answers a request, anything else for a listener's service. */
  cate: 'number',
  type_text: 'text',
  description: 'text',
  validity_period_text: 'text',
  expir_reminder_text: 'text',
  limit_use_text: 'text',
  /** 0 with any listener, 1 with this one alone. */
  limit: 'number',
  listener_uid: 'id?',
  services_type_row: 'value',
  price_text_format: { price: 'text', unit: 'text' },
})
export type OwnCoupon = Shaped<typeof OwnCoupon>

export const isForMatching = ({ cate }: OwnCoupon) => cate === 1

const PAGE_LENGTH = 10

/** `mark` stands on the coupons that cannot be used any more. */
const tabs = [
  { id: 1, name: '可使用', mark: '' },
  { id: 2, name: '已使用', mark: '已使用' },
  { id: 3, name: '已过期', mark: '已过期' },
] as const

/** What the person need not pay, and where that counts. */
export function useCoupons() {
  const tab = ref(0)
  const panes = tabs.map(({ id, name, mark }) => ({
    name,
    mark,
    list: usePagedList({
      key: (coupon: OwnCoupon) => coupon.id,
      async load(page) {
        if (!$user.token) return { list: [], hasMore: false }
        const fields = { tab: id, page, limit: PAGE_LENGTH, cate: '' } as const
        const { list, count = 0 } =
          (await api.POSTTCOUPONSLIST(fields, { list: [OwnCoupon], count: 'count' }))?.data ?? {}
        return list && { list, hasMore: page * PAGE_LENGTH < count }
      },
    }),
  }))
  watch(tab, (place) => panes[place].list.update())

  const [spend] = useOneAtATime(async (coupon: OwnCoupon) => {
    const { limit, listener_uid, services_type_row } = coupon
    if (isForMatching(coupon)) {
      if (await $user.loginModal()) await pages.push('pages/module_home/matching/releaseOrder')
    } else if (limit === 0) await pages.switchTab('pages/utterance/utterance')
    else if (limit === 1 && listener_uid) await openChat(listener_uid, { servicestype: services_type_row })
  })

  return { tab, panes, spend }
}
