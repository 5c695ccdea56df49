import { api } from '@/common/api'
import { useApplyOnce } from '@/common/use/useApplyOnce'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { $user } from '@/common/user'
import { Kind } from '@/features/chat/kinds'
import { events } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { onReady, usePage } from '@/platform/pages/page'
import { tidyHours, tidyYuan } from './couponFields'
import { readNewest } from './newest'

/** A listener gives the partner of a conversation a coupon, and pays for it. */
export function useGiftCoupon() {
  const { mark_id = '', fid = '' } = usePage<'pages/module_utterance/zengsong_coupons'>().query
  const leaveLater = useLeaveLater()

  const { apply } = useApplyOnce({
    name: `coupon_${mark_id}`,
    count: (before) => readNewest(Kind.Coupon, mark_id, before),
    send: (fields: Omit<Parameters<typeof api.POSTCOUPONGIVE>[0], 'fid' | 'mark_id'>) =>
      api.POSTCOUPONGIVE({ fid, mark_id, ...fields }),
  })

  const form = useForm({
    fields: { price: '', min_price: '', hour: '', services_type: [] as number[] },
    draft: `coupon_${mark_id}`,
    checks: ({ price, min_price, hour, services_type }) => [
      [price, 'price', '请输入优惠券金额!'],
      [min_price, 'min_price', '请输入可使用金额!'],
      [hour, 'hour', '请输入有效期时间!'],
      [services_type.length, 'services_type', '请选择适用服务!'],
    ],
    send: ({ price, min_price, hour, services_type }) =>
      apply({ price: tidyYuan(price, 1), min_price: tidyYuan(min_price, 15), hour: tidyHours(hour), services_type }),
    async onTaken() {
      showToast('赠送成功')
      await leaveLater()
      events.emit('initChatyhq', {})
    },
  })

  onReady(() => $user.setScreenShotEnable(true))

  return form
}
