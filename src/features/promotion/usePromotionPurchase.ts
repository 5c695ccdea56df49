import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded, tellFailure } from '@/common/api/success'
import { $store } from '@/common/store'
import { closeAtBack } from '@/common/use/closeAtBack'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { $user } from '@/common/user'
import { forgetWayBack } from '@/features/payment/handOver'
import { useMethods } from '@/features/payment/methods'
import { PayStatus, toStatus } from '@/features/payment/orderStatus'
import { isSamePrice } from '@/features/payment/price'
import { usePayment } from '@/features/payment/usePayment'
import { showToast } from '@/platform/messages'
import { onShow, onUnload } from '@/platform/pages/page'
import { Option } from './promotion'

/** What is being bought, as its page knows it. */
interface Wanted {
  package_id: number
  package_name: string
  category_id?: number | string
  /** In the sheet. */
  title: string
  /** How the listener stands with the promotion. After a refusal the same purchase needs a new order. */
  status?: number
}

interface Request extends Pick<Wanted, 'package_id' | 'status'> {
  duration: number
  price: number | string
}

const PACKAGES = 'module_my/promotionservices'

/** Buys a promotion for some days, in a sheet over the page that offers it. `reload` shows how it stands then. */
export function usePromotionPurchase(reload: () => Promise<unknown>, onChecked = () => {}) {
  const isOpen = ref(false)
  const wanted = shallowRef<Wanted>()
  const options = shallowRef<Option[]>([])
  const option = shallowRef<Option>()
  /** Why the service does not sell it to this person. */
  const refusal = ref<string>()
  const { methods, method, reset } = useMethods()
  /** What the listener was about to pay last: it is chosen again when they reopen the sheet. */
  let last: Pick<Request, 'package_id' | 'duration'> | undefined

  const {
    stage,
    method: paidWith,
    pay,
    close,
  } = usePayment<Request>({
    name: 'promotion',
    isChecked: true,
    isLedToCoins: true,
    readStatus,
    wayBack: { pay_back: PACKAGES },
    takeUp(request, chosen) {
      last = request
      method.value = chosen
    },
    async placeOrder({ package_id, duration, price }) {
      if (!wanted.value || !(await readOptions(package_id))) return
      const now = options.value.find((one) => one.duration === duration)
      option.value = now ?? options.value[0]
      if (!isSamePrice(price, now?.price)) return
      const { package_name, category_id } = wanted.value
      const reply = await api.POSTTEACHEREXTENCREATEORDER(
        { package_id, package_name, category_id, duration, price },
        { order_id: 'text', pay_status: 'number', is_blacklist: 'flag', text: 'text' },
      )
      if (!hasSucceeded(reply)) return
      const { order_id, pay_status, is_blacklist, text } = reply.data
      if (is_blacklist) {
        isOpen.value = false
        refusal.value = text || '该广告位已满，请等候开放！'
        return
      }
      if (!order_id) {
        tellFailure(false)
        return
      }
      return { order_sn: order_id, payTWtype: 2, isFree: pay_status === 0, returnTo: `/pages/${PACKAGES}` }
    },
  })
  watch(stage, (now, before) => {
    if (now !== 'ready' && now !== 'paying') isOpen.value = false
    if (now === 'paid' || (before === 'checking' && now !== 'ready')) onChecked()
  })
  onUnload(forgetWayBack)
  // The listener may be back from buying coins.
  onShow(() => $user.token && $store.getWallet())

  async function readOptions(package_id: number) {
    const reply = await api.POSTTEACHEREXTENSIONCONFIG({ package_id }, { prices: [Option] })
    if (!hasSucceeded(reply)) return false
    options.value = reply.data.prices ?? []
    return true
  }

  const [open] = useOneAtATime(async (next: Wanted) => {
    if (!(await readOptions(next.package_id))) return
    wanted.value = next
    const { package_id, duration } = last ?? {}
    const former = options.value.find((one) => one.duration === duration && next.package_id === package_id)
    option.value = former ?? options.value[0]
    isOpen.value = true
  })

  function submit() {
    const { package_id, status } = wanted.value ?? {}
    const { duration, price } = option.value ?? {}
    if (package_id === undefined || duration === undefined || price === undefined) return showToast('暂时无法购买')
    last = { package_id, duration }
    return pay(method.value, { package_id, status, duration, price })
  }

  /** The listener closes the sheet without paying, and is told so. */
  function cancel() {
    isOpen.value = false
    stage.value = 'unfinished'
  }

  const [finish, isFinishing] = useOneAtATime(async () => {
    await reload()
    last = undefined
    reset()
    close()
    showToast('已发送申请!')
  })

  const isBusy = computed(() => stage.value !== 'ready')
  /** While the listener pays, the sheet cannot be closed. */
  const isShown = computed({
    get: () => isOpen.value,
    set(isWanted) {
      if (!isBusy.value) isOpen.value = isWanted
    },
  })
  closeAtBack(isShown, false)
  closeAtBack(refusal, undefined)

  return reactive({
    ...{ isOpen: isShown, open, wanted, options, option, methods, method, submit, cancel },
    ...{ stage, paidWith, finish, isFinishing, close, refusal },
    isBusy,
  })
}

export type PromotionPurchase = ReturnType<typeof usePromotionPurchase>

/** These orders count in their own way: 2 paid, 1 failed. */
async function readStatus(order_id: string) {
  const reply = await api.POSTORDERORDERSDETAIL({ order_id }, { pay_status: 'number' })
  const isFailed = reply?.data?.pay_status === 1
  return isFailed ? PayStatus.Failed : toStatus(reply, ({ pay_status }) => pay_status === 2)
}
