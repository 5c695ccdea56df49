import { TOOLS } from '@/common/tools'
import { $user } from '@/common/user'
import { events } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import type { Outcome } from './executors'

interface Paid {
  /** The partner and the conversation that it was bought in. */
  fid: string | number
  mark_id: string | number
  payTWtype: 1 | 2
}

/** For sheets that show no result of their own. */
export const tellPaid = (outcome: Outcome) =>
  showToast(outcome === 'free' ? '无需支付' : '支付成功!', { icon: 'success' })

/** Nobody knows whether the payment has arrived. The next tap pays the same order, so it cannot be charged twice. */
export const tellUnheard = () => showToast('还没有收到支付结果，请再试一次，不会重复扣款')

/** Where a payment leads, as the page that began the purchase has written it down. */
export async function goOn(where: string | undefined, paid: Paid) {
  switch (where) {
    case 'chat':
      // Whoever bought by a link that names no conversation finds it through the order.
      return paid.mark_id ? backToChat(chatPath(paid)) : pages.replace('pages/module_my/order')
    case 'utterance':
      events.emit('inithelpPay', {})
      return pages.switchTab('pages/utterance/utterance')
    case 'train':
    case 'course':
    case 'packageDetails':
      return TOOLS.back()
    case '':
    case undefined:
      return pages.switchTab('pages/home/home')
    default:
      return TOOLS.openUrl(where, '', 'reLaunch')
  }
}

/** A conversation's path, with the kind of order that was paid in it. */
export const chatPath = ({ fid, mark_id, payTWtype }: Paid) =>
  `/chat/${$user.userinfo.id}/${fid}/${mark_id}/1/${payTWtype}`

/** A person who came by a link or has reloaded may have no chat beneath this page: it is opened. */
function backToChat(param: string) {
  if (pages.stack.at(-2)?.path !== 'pages/module_utterance/chat')
    return pages.replace('pages/module_utterance/chat', { param })
  // After a reload it is built only when the person is back there: then it finds the path.
  storage.set('pay_chat_success', param)
  events.emit('initChatPay', param)
  return pages.back()
}
