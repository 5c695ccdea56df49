/*
 * Serves conversations between two people: opening one, reading and sending messages, recalling
 * them, taking coupons, and the details and buttons around them. `im/Mark/verify` opens the
 * conversation, and the handlers wrapped in `inChat` then work with its `chat`, `me` and
 * `partner`. Handlers that get only a message or coupon id search all conversations of the world
 * instead. Messages are changed in place, and `tellChanged` follows where an existing one was
 * recalled or its coupon taken.
 */
import { type Area, done, refuse, signedIn } from '../area'
import { guidePhrases, phrases } from '../cast/phrases'
import { keepText } from '../text'
import { kinds, type Message, nowInSeconds, type Person } from '../world'
import { addMessage, type ChatCall, inChat, messagesFor, openChat, tellChanged, toRecord } from './chatRecords'
import { isFirstCallFree } from './directory'

/**
 * The limit itself is already too late: a message can be recalled at 119 seconds, but not at 120.
 */
const RECALL_S = 120
const WEEK_S = 7 * 86_400
const LONGEST_NOTE_MS = 60_000
const PAGE_LENGTH = 20
const FREE_FIRST_MINUTES = 5

/** What people can send themselves. */
const sendable: number[] = [kinds.text, kinds.picture, kinds.voice, kinds.order, kinds.quotedText]

export const chat: Area = {
  'im/Mark/verify': signedIn(({ fields, me, world }) => {
    const partner = world.people[Number(fields.fid)]
    if (!partner) return refuse('对方不存在或已注销')
    if (partner.id === me.id) return refuse('不能和自己聊天哦')
    if (partner.is_blocked) return refuse('对方账号异常，暂时无法聊天')
    // This is the partner's list, not the own one. All checks come before `openChat`, so a refused
    // request opens no conversation.
    if (partner.blacklist?.includes(me.id)) return refuse('对方暂时不接收你的消息')
    const { mark_id } = openChat(world, me, partner)
    return done({ mark_id, url: `/chat/${me.id}/${partner.id}/${mark_id}` })
  }),
  'im/Mark/init': inChat(() => done()),
  'im/Mark/getV2FriendData': inChat(({ me, partner }) =>
    done({
      ...asPartner(partner),
      note: { title: '', depict: '' },
      my_info: { id: me.id, identity_id: me.identity_id, headimg: me.headimg, nickname: me.nickname, reduce_chat: 0 },
    }),
  ),
  'im/Mark/getMarkData': inChat((call) => {
    // `black_status` tells whether this person has blocked the partner. The other direction is not
    // shown here; it makes `verify` and `create` refuse.
    const { chat, me, partner } = call
    return done({
      online_status: partner.online_state,
      sock_online: partner.online_state,
      recharge_tip: { recharge: 100, give: 10 },
      mark_count: chat.gift_count ?? 0,
      mark_count_tip: me.identity_id ? '' : '想到哪里就说到哪里，我在听',
      black_status: me.blacklist?.includes(partner.id) ? 1 : 0,
      note: { title: '', depict: '' },
      status_v2: partner.listener?.status ?? '',
      is_follow: 0,
      customers_status: 0,
      receive_state: 0,
      button: buttons(call),
    })
  }),
  'im/Mark/giveChatNumber': inChat(({ chat }) => {
    // Each call adds six, so the count goes from nothing to 6 and then to 12. `getMarkData` gives
    // it out as `mark_count`.
    chat.gift_count = (chat.gift_count ?? 0) + 6
    return done({}, '赠送成功')
  }),
  'im/MarkUser/updateRead': inChat(({ chat, me }) => {
    // Only messages addressed to the reader are marked; the own ones wait until the partner reads
    // them.
    for (const message of chat.messages) if (message.to === me.id) message.is_read = 1
    return done()
  }),

  'im/Chat/getPageListV2': inChat(({ chat, fields, me, world }) => {
    // A missing, zero or unreadable limit becomes 20, and a large one is cut to 100.
    const length = Math.min(Number(fields.limit) || PAGE_LENGTH, 100)
    const messages = messagesFor(chat, me)
    // Pages count from the newest message backwards, while each page keeps its messages in stored
    // order. With 45 messages and a length of 20, page 1 is 25 to 44, page 2 is 5 to 24 and page 3
    // is 0 to 4. For page 4 `end` stops at 0, which gives an empty list; without that stop a
    // negative index would count from the end of the array.
    const end = Math.max(0, messages.length - (Math.max(1, Number(fields.page) || 1) - 1) * length)
    const list = messages.slice(Math.max(0, end - length), end).map((message) => toRecord(world, chat, message, me))
    return done({ list, count: messages.length })
  }),
  'im/Chat/create': inChat((call) => {
    const { chat, fields, me, partner, send } = call
    // Asked again although `verify` did so, because the partner may have blocked the sender after
    // the conversation was opened.
    if (partner.blacklist?.includes(me.id)) return refuse('对方暂时不接收你的消息')
    const type = Number(fields.type)
    if (!sendable.includes(type)) return refuse('暂不支持发送这类消息')
    if (type === kinds.order && !me.identity_id) return refuse('只有倾听师可以推送订单')
    const content = keepText(fields.conten)
    // Trimming serves this test alone: blank text is refused, but the spaces around other text are
    // kept.
    if (!content.trim()) return refuse('消息内容不能为空')
    const more: Partial<Message> = {}
    // The length comes from the app and is held between 0 and one minute, in milliseconds: 75000
    // becomes 60000, while -5 or a missing value becomes 0.
    if (type === kinds.voice) more.duration = Math.min(Math.max(Number(fields.voice_time) || 0, 0), LONGEST_NOTE_MS)
    if (type === kinds.quotedText) more.quote_id = Number(fields.quote_id) || 0
    const { mid } = addMessage(call, type, content, more)
    if (type === kinds.picture) {
      // This frame goes to the sender's own connections, not to the partner, and carries the id
      // the picture has just been given.
      send(me.id, { type: 'refresh', typed: 2, msg: content, tid: me.id, fid: partner.id, push_mid: mid })
    }
    return done({ onId: mid, row: { mid, mark_id: chat.mark_id, conten: content } })
  }),
  'im/Chat/withdraw': signedIn((call) => {
    const { fields, me, world } = call
    const mid = Number(fields.id)
    // The request names a message but no conversation, so `inChat` cannot be used and every
    // conversation is searched.
    for (const chat of Object.values(world.conversations)) {
      const message = chat.messages.find((one) => one.mid === mid)
      if (!message) continue
      // Somebody else's message, or one of another sub-type, gets the same answer as an id that
      // does not exist.
      if (message.from !== me.id || message.sub_type !== 'message') break
      // This stands before the check of age, so repeating a recall succeeds even when the two
      // minutes are over.
      if (message.withdrawal_status) return done()
      if (nowInSeconds() - message.timestamp >= RECALL_S) return refuse('发送超过2分钟的消息不能撤回')
      message.withdrawal_status = 1
      message.withdrawal_time = nowInSeconds()
      // `tellChanged` needs a conversation and a partner, which a call from `signedIn` lacks. The
      // message is the caller's own, so its receiver is the partner.
      tellChanged({ ...call, chat, partner: world.people[message.to] })
      return done()
    }
    return refuse('消息不存在')
  }),
  'im/chat/clear': inChat(({ chat, me }) => {
    clearFor(chat, me)
    return done({}, '清空成功')
  }),
  'im/Chat/remindNewUser': inChat((call) => {
    if (!call.me.identity_id) return refuse('只有倾听师可以提醒拉新')
    addMessage(call, kinds.invitation, '邀请一位朋友来Velqa，你和朋友都能得到一张优惠券')
    tellChanged(call)
    return done()
  }),
  'im/Chat/getOrderInfo': signedIn(({ fields, world }) => {
    // Somebody unknown, or not a listener, is answered with 0 hours, 0 people helped and a rate of
    // 100%.
    const listener = world.people[Number(fields.fid)]?.listener
    return done({
      new_time: `${listener?.hours ?? 0}小时`,
      help: listener?.helped ?? 0,
      rate: `${listener?.rate ?? 100}%`,
    })
  }),
  'im/Notice/freeReminder': inChat(() => done()),
  'im/Notice/reminderOnline': inChat(() => done()),
  'im/ImGuidelanguage/index': signedIn(({ fields, world }) =>
    done(world.people[Number(fields.uid)]?.listener ? guidePhrases.map((content) => ({ content })) : []),
  ),
  'im/ImFastrep/index': signedIn(({ me }) =>
    done((me.identity_id ? phrases.listener : phrases.user).map((content, at) => ({ id: at + 1, content }))),
  ),

  'coupon/CouponGive/receive': signedIn((call) => {
    const { fields, me, world } = call
    const id = Number(fields.id)
    for (const chat of Object.values(world.conversations)) {
      // Both conditions count: a coupon can be taken only by the person its message was sent to.
      const message = chat.messages.find(({ to, coupon }) => to === me.id && coupon?.id === id)
      if (!message?.coupon) continue
      // Only state 3 is refused. A coupon that is already at 2 is set to 2 again and answered with
      // success.
      if (message.coupon.button === 3) return refuse('优惠券已过期')
      message.coupon.button = 2
      tellChanged({ ...call, chat, partner: world.people[message.from] })
      return done({}, '领取成功')
    }
    return refuse('优惠券不存在')
  }),

  // What the chat asks of a listener's services. Nothing is bought yet, so nothing runs.
  'order/Order/getMarkOrder': inChat(() =>
    done({
      text_order: { msg: '' },
      package_text_order: { status: 0, msg: '' },
      text_pause_order: { pause_button: 1, pause_status_msg: '', pause_msg: '' },
      call: { placing_phone: '', call_status: 0, call_package_status: 0 },
      video: { status: 0 },
    }),
  ),
  'teacher/Goods/getMinuteData': ({ fields, me, world }) => {
    // This path works without a token, so `me` may be undefined when it is passed on. Without a
    // listener each number in the reply is 0.
    const listener = world.people[Number(fields.teacher_uid)]?.listener
    const isFirst = listener ? isFirstCallFree(listener, me) : false
    return done({
      minute_data: {
        is_minute: listener?.isMinuteCall ? 1 : 0,
        price: listener?.price ?? 0,
        services_id: listener?.isMinuteCall ? Number(fields.teacher_uid) : 0,
        is_order_frist: isFirst ? 1 : 0,
        first_order_minute: isFirst ? FREE_FIRST_MINUTES : 0,
      },
    })
  },
  // Newcomers do not follow the official account yet.
  'user/User/getSubscribe': signedIn(({ me }) => done({ subscribe: nowInSeconds() - me.reg_time > WEEK_S ? 1 : 0 })),

  'system/Upload/FormUpload': signedIn(({ fields, file, keep }) => {
    if (!file) return refuse('没有收到文件')
    // The field only chooses between two fixed directories; its text does not become part of the
    // path.
    return done({ url: keep(file, fields.type === 'im' ? 'im' : 'img'), is_violation: 0 })
  }),
}

/**
 * Clears the conversation for one person by noting the last message id; no message is deleted, so
 * the partner's side is untouched. Other values in the person's view are kept, and an empty
 * conversation is noted as 0.
 */
export function clearFor(chat: ChatCall['chat'], me: Person) {
  chat.views ??= {}
  chat.views[me.id] = { ...chat.views[me.id], cleared_mid: chat.messages.at(-1)?.mid ?? 0 }
}

const asPartner = (person: Person) => ({
  id: person.id,
  nickname: person.nickname,
  headimg: person.headimg,
  identity_id: person.identity_id,
  identity: person.teacher_type || person.identity_id,
  tag: (person.problems ?? []).map((name) => ({ name })),
  question: person.question ?? '',
  sock_online: person.online_state,
  active_tip: person.online_state ? '' : '1小时前在线',
})

/** Which controls the chat shows, by who talks with whom. */
function buttons({ me, partner }: ChatCall) {
  // The last two flags exclude each other. A user writing to a listener gets `toListener` and
  // `asUser`; a listener writing to a user gets `asListener` alone. Between two listeners only
  // `toListener` is set, so neither the reward nor the coupon button appears, and between two
  // users all three are 0.
  const toListener = partner.identity_id ? 1 : 0
  const asListener = me.identity_id && !toListener ? 1 : 0
  const asUser = !me.identity_id && toListener ? 1 : 0
  return {
    is_orders: toListener,
    more_button: 1,
    follow_button: toListener,
    report_button: 1,
    customer_button: asUser,
    guide_button: asUser,
    words_button: 1,
    reward_button: asUser,
    picture_button: 1,
    push_order_button: asListener,
    pause_button: 0,
    video_button: asUser,
    coupon_button: asListener,
    new_button: asListener,
    gift_count_button: asListener,
    is_support_video: partner.listener?.ways.includes('video') ? 1 : 0,
    beep_button: 0,
    call_button: partner.listener?.isMinuteCall ? 1 : 0,
    home_button: 1,
  }
}
