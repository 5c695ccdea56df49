import { hoursAgo } from '../engine/time'
import type { World } from '../engine/world'
import { addNotice, type Notice, type NoticeKind } from './notice'

/** A notice: of which kind, how many hours ago, its title and text, its type, and where it leads. */
type Line = [kind: NoticeKind, hours: number, title: string, text: string, type?: number, more?: Partial<Notice>]

const page = (url: string) => ({ user_content: { jpush_type: 0, url } })
const from = (send_user_id: number, receive_user_id: number) => ({ send_user_id, receive_user_id })

const toUser: Line[] = [
  ['system', 200, '完善你的资料', '多说一点点，倾听师会更快懂你。', 18],
  ['system', 150, '新功能介绍', '语音可以边听边看文字了。', undefined, page('module_my/introduce')],
  [
    'system',
    120,
    '树洞有了新分类',
    '“深夜”里已经有一百多个人说了晚安。',
    undefined,
    { jump_param: { jpush_type: 1, url: 'mind/mind' } },
  ],
  ['system', 98, '有人在等你开口', '今晚有三十多位倾听师在线，凌晨也在。', 20],
  [
    'system',
    74,
    '给自己放个假',
    '听一段海浪，再睡。',
    101,
    { user_content: JSON.stringify({ url: 'my/my', ismain: 1 }) },
  ],
  [
    'system',
    26,
    '睡不着的晚上',
    '<p>我们录下了一整夜的雨声，送给今天也醒着的你。</p><img src="/uploads/banner/雨声陪你到天亮.png">',
    100,
    { user_content: { url: 'module_home/sleepaudi?id=1&curr=0', ismain: 0 } },
  ],
  ['order', 170, '订单已完成', '谢谢你愿意说出来。别忘了给陈叔一句评价。', 99],
  ['order', 96, '倾听师已接单', '林知夏已经准备好了，随时可以开始。', undefined, page('/chat/15/27/903')],
  [
    'order',
    50,
    '优惠券即将过期',
    '你有一张优惠券还有三天到期。',
    undefined,
    { jump_param: { jpush_type: 0, url: 'module_my/coupons' } },
  ],
  ['helpMsg', 140, '新的关注', '江沅关注了你。', 3],
  ['helpMsg', 100, '暖心鼓励', '林知夏：能说出“难过”两个字，已经很勇敢了。', 8, { user_content: { uid: 15, fid: 27 } }],
  ['helpMsg', 75, '抱了抱你', '有人路过你的树洞，轻轻抱了你一下。', 30],
  ['helpMsg', 30, '互动通知', '你的树洞有了新的回答', 10, { user_content: { help_id: 309 } }],
  ['helpMsg', 27, '江沅给你留了言', '今晚的浪很轻，想听的时候来找我。', 11, from(2009, 15)],
]

const toListener: Line[] = [
  ['system', 210, '保证金退款通知', '你的保证金退款申请已经通过，预计1个工作日内到账。'],
  ['system', 190, '成长套餐服务审核通知', '“通话成长套餐”已经通过审核，可以上架了。'],
  ['system', 166, '命理套餐服务审核通知', '套餐介绍需要补充服务时长，请修改后再次提交。'],
  ['system', 142, '成长套餐提醒开通通知', '有3位用户想购买你的成长套餐，开通后他们就能下单。'],
  ['system', 118, '命理套餐提醒开通通知', '有1位用户想购买你的命理套餐，开通后就能下单。'],
  ['system', 60, '分值变动通知', '本周回复及时，名师分增加2分。', 14],
  [
    'system',
    25,
    '给倾听者的一封信',
    '<p>接住别人的人，也要有人接住。本周四晚八点，督导师顾言陪大家说说话。</p><img src="/uploads/banner/周四晚八点 督导师顾言.png">',
    100,
    { user_content: { url: 'utterance/utterance', ismain: 1 } },
  ],
  ['order', 130, '收到新订单', '晚风购买了文字倾诉，请在24小时内服务。', undefined, page('/chat/27/15/903')],
  ['order', 52, '订单已评价', '橘子汽水给了你五星好评。', 99],
  ['helpMsg', 90, '新的粉丝', '南山以南关注了你。', 3],
  ['helpMsg', 49, '暖心鼓励', '不吃香菜：谢谢老师，昨晚一觉到天亮。', 8, { user_content: { uid: 1003, fid: 27 } }],
  ['helpMsg', 28, '橘子汽水想和你说话', '老师，我今天又说了一次“我不想”。', 12, from(1002, 27)],
]

const everybody = [15, 1001, 16, 27, 2001, 2002, 28, 29, 30, 32]
const isUser = (id: number) => id < 27 || id === 1001

/** Read already: only conversations wait in a fresh world. */
export function addCast(world: World) {
  const tell = (to: number, [kind, hours, title, text, message_type, more]: Line) =>
    addNotice(world, to, {
      kind,
      title,
      text,
      ...(message_type && { message_type }),
      timestamp: hoursAgo(hours),
      is_read: 1,
      ...more,
    })

  for (const to of everybody) {
    const text = isUser(to)
      ? '这里有人听你说。任何时候，都可以从一句“你好”开始。'
      : '感谢你愿意倾听。接单前记得先照顾好自己。'
    tell(to, ['system', 216, '欢迎来到Velqa', text])
  }
  for (const line of toUser) tell(15, line)
  for (const line of toListener) tell(27, line)
}
