import { showModal } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { Kind } from './kinds'
import type { ChatMessage } from './message'

const RULES = `1、默认单次购买的通话服务在下单后的24小时内都有效
2、倾诉过程中需有自己的判断，勿将情感转移到倾听者身上
3、若遇到倾听者的线下邀约或索取银行卡号，支付宝等个人信息，望警惕，Velqa以外的交易概不负责!
4、Velqa尊重所有用户的隐私，不会对倾诉内容做任何记录，请放心倾诉
5、涉及浮秽、侮辱、恐吓等恶意骚扰订单，无论订单完成与否，均不予退款。
6、Velqa平台不提供医疗和用药服务`

type Wish = 'openCoupons' | 'remindWhenOnline' | 'remindWhenFree'

/** The service marks in its text what a tap on it does; the mark is looked for, never run. */
const marks: [mark: string, act: () => Wish | undefined][] = [
  ['onclick="pourMsg()"', showRules],
  ['onClick="addComplaint()"', () => void pages.push('pages/module_my/feedback')],
  ['onClick="noOnlineRemind()"', () => 'remindWhenOnline'],
  ['onClick="busyRemind()"', () => 'remindWhenFree'],
]

/** Does what a notice offers, or says what the chat should do. */
export function tapNotice({ type, content }: ChatMessage): Wish | undefined {
  if (type === Kind.CouponNotice) return 'openCoupons'
  return marks.find(([mark]) => content.includes(mark))?.[1]()
}

function showRules(): undefined {
  showModal({ title: '倾述须知', content: RULES, showCancel: false, confirmText: '我知道了' })
}
