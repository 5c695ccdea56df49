import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { showModal, showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import type { ChatRoom } from './useConversation'

/** Small services around the talk itself. What fails changes nothing. */
export function useFavours(room: ChatRoom, readChanges: () => Promise<void>, readAll: () => unknown) {
  async function remindWhenFree() {
    if (!hasSucceeded(await api.GETFREEREMINDER({ mark_id: room.mark_id }))) return
    showToast('已设置空闲提醒', { icon: 'success' })
  }

  async function remindWhenOnline() {
    if (!hasSucceeded(await api.GETREMINDERONLINE({ mark_id: room.mark_id }))) return
    showToast('设置成功,已通知倾听师尽快上线,上线后将会提醒您')
  }

  const [takeCoupon] = useOneAtATime(async (id: number) => {
    if (hasSucceeded(await api.POSTCOUPONGIVERECEIVE({ id }))) showToast('领取成功', { icon: 'success' })
    // It may have been taken before, or only the answer got lost: then the card offers to use it.
    await readChanges()
  })

  /** Invites a user to bring a friend; the service adds the card. */
  const [inviteFriend] = useOneAtATime(async () => {
    if (!hasSucceeded(await api.POSTREMINDNEWUSER({ mark_id: room.mark_id, fid: room.to_userinfo.id }))) return
    await readChanges()
  })

  const giveCoupon = () =>
    pages.push('pages/module_utterance/zengsong_coupons', { mark_id: room.mark_id, fid: room.to_userinfo.id })

  async function giveMessages() {
    const content = '免费赠送对方6句话发送权益，对方获得后可以免费给你发送6句话'
    if (!(await showModal({ title: '确定免费赠送吗？', content, confirmText: '确认' }))) return
    if (!hasSucceeded(await api.POSTGIVECHATNUMBER({ mark_id: room.mark_id }))) return
    showToast('赠送成功', { icon: 'success' })
  }

  /** Holds the text order that runs (1), or goes on with it (2). */
  const [pauseOrder] = useOneAtATime(async (op: 1 | 2) => {
    const reply = await api.POSTPAUSEORDER({ op, mark_id: room.mark_id }, { showpause: 'flag' })
    // Paid time may run or rest all the same.
    if (reply !== false) readAll()
    if (!hasSucceeded(reply)) return
    room.canPause = reply.data.showpause ? 1 : 0
    showToast(op === 1 ? '文字订单暂停成功' : '文字订单恢复成功', { icon: 'success' })
  })

  return { remindWhenFree, remindWhenOnline, takeCoupon, inviteFriend, giveCoupon, giveMessages, pauseOrder }
}
