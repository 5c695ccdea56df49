import { ref } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { $user } from '@/common/user'
import { Kind, SavedMessage } from '@/features/chat/message'
import { leaveSheet } from '@/features/payment/useStay'
import { events } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { onReady, usePage } from '@/platform/pages/page'
import { tidyHours, tidyYuan } from './couponFields'

/** A listener gives the partner of a conversation a coupon, and pays for it. */
export function useGiftCoupon() {
  const { mark_id = '', fid = '' } = usePage().query
  const leaveLater = useLeaveLater()

  /**
   * The newest coupon before an attempt whose answer was not heard: a newer one says that it was given. Remembered with
   * the words, also when the page is closed.
   */
  const newestBefore = ref<number>()
  let isGiven = false

  const form = useForm({
    fields: { price: '', min_price: '', hour: '', services_type: [] as number[], newestBefore },
    draft: `coupon_${mark_id}`,
    checks: ({ price, min_price, hour, services_type }) => [
      [price, 'price', '请输入优惠券金额!'],
      [min_price, 'min_price', '请输入可使用金额!'],
      [hour, 'hour', '请输入有效期时间!'],
      [services_type.length, 'services_type', '请选择适用服务!'],
    ],
    async send({ price, min_price, hour, services_type }) {
      const newest = await readNewestCoupon()
      if (newest === undefined) return null
      isGiven = newestBefore.value !== undefined && newest > newestBefore.value
      if (isGiven) return null
      const reply = await api.POSTCOUPONGIVE({
        fid,
        mark_id,
        price: tidyYuan(price, 1),
        min_price: tidyYuan(min_price, 15),
        hour: tidyHours(hour),
        services_type,
      })
      if (reply === null) {
        isGiven = ((await readNewestCoupon()) ?? 0) > newest
        if (!isGiven) newestBefore.value = newest
      }
      return reply
    },
    isTaken: (reply) => isGiven || hasSucceeded(reply),
    async onTaken() {
      showToast('赠送成功')
      await leaveLater(leaveSheet)
      events.emit('initChatyhq', {})
    },
  })

  /** By its message; 0 when there is none, nothing when it was not heard. */
  async function readNewestCoupon() {
    const reply = await api.POSTCHATGETLISTS({ mark_id, page: 1, limit: 20, is_read: 0 }, { list: [SavedMessage] })
    const own = reply?.data?.list?.filter(({ type, from }) => type === Kind.Coupon && from === $user.userinfo.id)
    return own && Math.max(0, ...own.map(({ mid }) => mid))
  }

  onReady(() => $user.setScreenShotEnable(true))

  return form
}
