import { api } from '@/common/api'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { showModal, showToast } from '@/platform/messages'
import type { Conversation } from './useConversation'

/** Small services around the talk itself. What fails changes nothing; the service has said why. */
export function useFavours(room: Conversation, getMsgList: () => Promise<void>) {
  async function busyReminds() {
    const reply = await api.GETFREEREMINDER({ mark_id: room.mark_id })
    if (reply?.code === 1) showToast('已设置空闲提醒', { icon: 'success' })
  }

  async function noOnlineReminds() {
    const reply = await api.GETREMINDERONLINE({ mark_id: room.mark_id })
    if (reply?.code === 1) showToast('设置成功,已通知倾听师尽快上线,上线后将会提醒您')
  }

  const [receiveCoupons] = useOneAtATime(async (id: number) => {
    const reply = await api.POSTCOUPONGIVERECEIVE({ id })
    if (reply?.code !== 1) return
    showToast('领取成功', { icon: 'success' })
    await getMsgList()
  })

  /** Invites a user to bring a friend; the service adds the card. */
  const [laxinSend] = useOneAtATime(async () => {
    const reply = await api.POSTREMINDNEWUSER({ mark_id: room.mark_id, fid: room.to_userinfo.id })
    if (reply?.code === 1) await getMsgList()
  })

  async function giveMessages() {
    const content = '免费赠送对方6句话发送权益，对方获得后可以免费给你发送6句话'
    if (!(await showModal({ title: '确定免费赠送吗？', content, confirmText: '确认' }))) return
    const reply = await api.POSTGIVECHATNUMBER({ mark_id: room.mark_id })
    if (reply?.code === 1) showToast('赠送成功', { icon: 'success' })
  }

  /** Holds the text order that runs (1), or goes on with it (2). */
  const [pauseorder] = useOneAtATime(async (op: 1 | 2) => {
    const reply = await api.POSTPAUSEORDER({ op, mark_id: room.mark_id })
    if (reply?.code !== 1) return
    room.showpause = reply.data?.showpause === 1 ? 1 : 0
    showToast(op === 1 ? '文字订单暂停成功' : '文字订单恢复成功', { icon: 'success' })
    await getMsgList()
  })

  return { busyReminds, noOnlineReminds, receiveCoupons, laxinSend, giveMessages, pauseorder }
}
