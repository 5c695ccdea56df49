import { computed, reactive, ref, watch } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded } from '@/common/api/success'
import { $store } from '@/common/store'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import type { Room } from '@/features/chat/room'
import { isSamePrice } from '@/features/payment/price'
import { usePayAtOnce } from '@/features/payment/usePayAtOnce'
import { showToast } from '@/platform/messages'

const Gift = shape({ id: 'id', name: 'text', icon: 'text?', price: 'value', is_select: 'flag' })
export type Gift = Shaped<typeof Gift>

/** Thanks the partner of a conversation with a gift that costs coins. `onGiven` lets it be seen there. */
export function useReward(room: Room, onGiven: () => unknown) {
  const isOpen = ref(false)
  /** What lies above the gifts when coins are short: first the question, then the place to buy some. */
  const isShort = ref(false)
  const isRecharging = ref(false)
  const gifts = ref<Gift[]>()
  const chosenId = ref<number>()
  const chosen = computed(() => gifts.value?.find(({ id }) => id === chosenId.value))
  const payAtOnce = usePayAtOnce()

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
    // The gifts of last time stand there meanwhile: whoever has chosen one gives that one.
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
    if (!hasSucceeded(await readGifts()) || !isSamePrice(seen, chosen.value?.price)) return
    const outcome = await payAtOnce(seen ?? 0, () => api.POSTGIFTSORDERCREATE({ mark_id, gifts_id, number: 1 }))
    // Whoever is here now has given nothing.
    if (id !== $user.userinfo.id) return
    if (outcome === 'short') isShort.value = isOpen.value
    if (outcome !== 'paid' && outcome !== 'free') return
    close()
    showToast('答谢成功', { icon: 'success' })
    $store.getWallet()
    await onGiven()
  })

  function recharge() {
    isShort.value = false
    isRecharging.value = true
  }
  // Before, since new coins would hide what a gift has cost; and after, since also who closes the box may have paid.
  watch(isRecharging, () => $store.getWallet())

  return reactive({
    ...{ isOpen, isShort, isRecharging, gifts, chosen, chosenId },
    isBusy: computed(() => isLoading.value || isGiving.value),
    ...{ isLoading, open, close, load, give, recharge },
  })
}

export type Reward = ReturnType<typeof useReward>
