import { reactive } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { showLoading, showModal } from '@/platform/messages'
import { applePurchases } from '@/platform/vendors/applePurchases'
import { credit, restore } from './applePurchases'
import { usePriceList } from './priceList'

/** Coins as Apple sells them. `onDone` follows a purchase. */
export function useAppleRecharge(onDone: () => unknown) {
  const { amounts, chosen, load: read } = usePriceList(({ give = 0 }) => (give > 0 ? `赠送${give}` : ''))

  const { state, load } = usePageLoad(
    async () => {
      const stopWaiting = showLoading('检测支付环境...')
      try {
        await applePurchases.init()
        if (!(await read())) return false
        await applePurchases.getProduct(amounts.value.map(({ id }) => id))
        restore()
        return true
      } finally {
        stopWaiting()
      }
    },
    { needsLogin: true, isLive: true },
  )

  const [submit, isBusy] = useOneAtATime(async () => {
    const stopWaiting = showLoading('支付处理中...', { mask: true })
    const { id } = $user.userinfo
    try {
      const productid = chosen.value?.id ?? ''
      if (!hasSucceeded(await api.POSTUSERRECHARGE({ bundle_id: productid }))) return
      const transaction = await applePurchases.requestPayment(productid, String(id))
      // Another person has signed in: the buyer gets the coins when they next start the app.
      if ($user.userinfo.id !== id) return
      const isCredited = await credit(transaction, 'purchase')
      stopWaiting()
      if (!isCredited) return void tell('Apple 已扣款，Velqa豆稍后到账，请不要重复购买')
      tell('支付成功')
      await onDone()
    } catch (error) {
      stopWaiting()
      tell((error as Error).message || '支付失败')
    } finally {
      stopWaiting()
    }
  })

  return reactive({ state, load, amounts, chosen, submit, isBusy })
}

const tell = (content: string) => showModal({ content, showCancel: false })
