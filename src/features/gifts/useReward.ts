import { computed, reactive, ref, watch } from 'vue'
import { api } from '@/common/api'
import type { Reply } from '@/common/api/reply'
import { type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded } from '@/common/api/success'
import { $store } from '@/common/store'
import { earlier, useApplyOnce } from '@/common/use/useApplyOnce'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { Kind } from '@/features/chat/kinds'
import type { Room } from '@/features/chat/room'
import { TOO_FEW_COINS, TOO_FEW_COINS_AT_ONCE } from '@/features/payment/executors/codes'
import { isSamePrice, toFen } from '@/features/payment/price'
import { showToast } from '@/platform/messages'
import { readNewest } from './newest'

const Gift = shape({ id: 'id', name: 'text', icon: 'text?', price: 'value', is_select: 'flag' })
export type Gift = Shaped<typeof Gift>

const tooFewCoins: Reply = { code: TOO_FEW_COINS, msg: '', data: {} }
/** They have been told. */
const newPrice: Reply = { code: 0, msg: '' }

/** Thanks the partner of a conversation with a gift that costs coins. `onGiven` lets it be seen there. */
export function useReward(room: Room, onGiven: () => unknown) {
  const isOpen = ref(false)
  /** With too few coins the question whether to buy some lies over the gifts, and after a yes the recharge box. */
  const isShort = ref(false)
  const isRecharging = ref(false)
  const gifts = ref<Gift[]>()
  const chosenId = ref<number>()
  const chosen = computed(() => gifts.value?.find(({ id }) => id === chosenId.value))

  async function open() {
    isOpen.value = true
    $store.getWallet()
    await load()
  }

  function close() {
    isOpen.value = isShort.value = isRecharging.value = false
  }
  usePageScope().listen('tuichuToken', close)

  const [load, isLoading] = useOneAtATime(async () => {
    const before = chosenId.value
    const reply = await readGifts()
    if (!reply?.data) return
    // While the gifts load, those of last time can be chosen: such a choice stays.
    if (chosen.value && chosenId.value !== before) return
    chosenId.value = reply.data.findLast(({ is_select }) => is_select)?.id ?? chosenId.value
  })

  async function readGifts() {
    const reply = await api.POSTGIFTSLIST({}, [Gift])
    if (reply?.data) gifts.value = reply.data
    return reply
  }

  const [give, isGiving] = useOneAtATime(async () => {
    const { mark_id } = room
    const { id } = $user.userinfo
    const { id: gifts_id = '', price: seen } = chosen.value ?? {}
    const { apply } = useApplyOnce({
      name: `gift_${mark_id}`,
      count: (before) => readNewest(Kind.Gift, mark_id, before),
      // Nothing is asked before: a tap while another gift is on its way must wait for that one.
      async send(gift: { gifts_id: number | '' }) {
        const [list, wallet] = await Promise.all([readGifts(), $store.getWallet()])
        if (!list?.data || !wallet) return null
        // Whoever has chosen none is told so by the service.
        if (gifts_id && !isSamePrice(seen, chosen.value?.price)) return newPrice
        if (toFen(wallet.money) < toFen(seen)) return tooFewCoins
        return api.POSTGIFTSORDERCREATE({ mark_id, ...gift, number: 1 })
      },
    })
    const reply = await apply({ gifts_id })
    // The giver has signed out meanwhile, and another person may be here.
    if (id !== $user.userinfo.id || reply === newPrice) return
    if (reply && (reply.code === TOO_FEW_COINS || reply.code === TOO_FEW_COINS_AT_ONCE)) {
      isShort.value = isOpen.value
      return
    }
    // `earlier`: a tap from before, of which nothing was heard, has given a gift after all. No second one is sent.
    if (hasSucceeded(reply)) showToast('答谢成功', { icon: 'success' })
    else if (reply !== earlier) return
    close()
    $store.getWallet()
    await onGiven()
  })

  function recharge() {
    isShort.value = false
    isRecharging.value = true
  }
  // Before, since new coins would hide what a gift has cost; after, since people may have paid and just closed the box.
  watch(isRecharging, () => $store.getWallet())

  return reactive({
    ...{ isOpen, isShort, isRecharging, gifts, chosen, chosenId },
    isBusy: computed(() => isLoading.value || isGiving.value),
    ...{ isLoading, isGiving, open, close, load, give, recharge },
  })
}

export type Reward = ReturnType<typeof useReward>
