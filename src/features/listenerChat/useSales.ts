import type { ChatCoupon, ChatMessage, OrderCard } from '@/features/chat/message'
import type { useComposer } from '@/features/chat/useComposer'
import type { ServiceItem } from '@/features/services/catalogue'
import { useServicePicker } from '@/features/services/useServicePicker'
import { showToast } from '@/platform/messages'
import type { ChatRoom } from './useConversation'

/** Video, as a kind of service. */
const VIDEO = 11

/** What leads from a chat to the partner's services, and onto order cards. */
export function useSales(room: ChatRoom, { sendOrder }: Pick<ReturnType<typeof useComposer>, 'sendOrder'>) {
  const picker = useServicePicker(room, { pushOrder: (item, price) => sendOrder(toCard(item, price)) })

  function handleOrderPay({ mid, _order }: ChatMessage) {
    const { service_id, id } = _order as OrderCard
    picker.open({ service_id: service_id ?? id, chat_id: mid })
  }

  const applyCoupon = ({ services_type }: ChatCoupon) => picker.open({ servicestype: services_type?.[0] })

  const offerOrder = () => picker.open({ isPushing: true })

  const showVideos = () => picker.open({ servicestype: VIDEO })

  function orderVideo() {
    if (room.chatMarkData.button?.is_support_video) showVideos()
    else showToast('老师暂未开通该服务')
  }

  return { picker, handleOrderPay, applyCoupon, offerOrder, showVideos, orderVideo }
}

/** What the partner's app needs to show and to order it. */
function toCard({ id, type = 0, name, name_des, day, minutes, pc_num }: ServiceItem, pay_price: number): OrderCard {
  const card = {
    id,
    service_id: id,
    type: 0,
    cate: type,
    money: pay_price,
    title: name,
    day: 0,
    pc_num: 0,
    goods_id: 0,
  }
  if (type === 1 || type === 2) return { ...card, title: name + name_des, time: minutes }
  if (type >= 3 && type <= 6) return { ...card, goods_id: id, day, pc_num, time: day }
  return { ...card, time: day }
}
