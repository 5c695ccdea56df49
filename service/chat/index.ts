import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { nowInSeconds } from '../engine/time'
import type { Person } from '../engine/world'
import { hasBlocked, noteOn, seeVisits } from '../relations'
import { addConversations } from './cast'
import { clearFor, inChat, messagesFor, openChat, tellChanged, toRecord } from './conversation'
import { addLongConversation } from './crowd'

const RECALL_S = 120
const PAGE_LENGTH = 20

/** The messages of two people. */
export const chat: Subject = {
  paths: {
    'im/Mark/verify': signedIn(({ fields, me, world }) => {
      const partner = world.people[Number(fields.fid)]
      if (!partner) return refuse('对方不存在或已注销')
      if (partner.id === me.id) return refuse('不能和自己聊天哦')
      if (partner.is_blocked) return refuse('对方账号异常，暂时无法聊天')
      if (hasBlocked(partner, me)) return refuse('对方暂时不接收你的消息')
      const { mark_id } = openChat(world, me, partner)
      return done({ mark_id, url: `/chat/${me.id}/${partner.id}/${mark_id}` })
    }),
    'im/Mark/init': inChat(({ fields, me, partner, world }) => {
      if (Number(fields.is_visitor)) seeVisits(world, me, partner)
      return done()
    }),
    'im/Mark/getV2FriendData': inChat(({ me, partner }) =>
      done({
        ...asPartner(partner),
        note: noteOn(me, partner),
        my_info: { id: me.id, identity_id: me.identity_id, headimg: me.headimg, nickname: me.nickname, reduce_chat: 0 },
      }),
    ),
    'im/MarkUser/updateRead': inChat(({ chat, me, partner, send }) => {
      const news = chat.messages.filter((message) => message.to === me.id && !message.is_read)
      for (const message of news) message.is_read = 1
      // Who wrote them sees the mark change.
      if (news.length) send(partner.id, { type: 'refresh', msg: 'refresh', tid: me.id, fid: partner.id })
      return done()
    }),
    'im/Chat/getPageListV2': inChat(({ chat, fields, me, world }) => {
      const length = Math.min(Number(fields.limit) || PAGE_LENGTH, 100)
      const messages = messagesFor(chat, me)
      const end = Math.max(0, messages.length - (Math.max(1, Number(fields.page) || 1) - 1) * length)
      const list = messages.slice(Math.max(0, end - length), end).map((message) => toRecord(world, chat, message, me))
      return done({ list, count: messages.length })
    }),
    'im/Chat/withdraw': signedIn((call) => {
      const { fields, me, world } = call
      const mid = Number(fields.id)
      for (const chat of Object.values(world.conversations)) {
        const message = chat.messages.find((one) => one.mid === mid)
        if (!message) continue
        if (message.from !== me.id || message.sub_type !== 'message') break
        if (message.withdrawal_status) return done()
        if (nowInSeconds() - message.timestamp >= RECALL_S) return refuse('发送超过2分钟的消息不能撤回')
        message.withdrawal_status = 1
        message.withdrawal_time = nowInSeconds()
        tellChanged({ ...call, chat, partner: world.people[message.to] })
        return done()
      }
      return refuse('消息不存在')
    }),
    'im/chat/clear': inChat(({ chat, me }) => {
      clearFor(chat, me)
      return done({}, '清空成功')
    }),
  },
  tables: () => ({ conversations: {}, nextMid: 100_001 }),
  cast: addConversations,
  scenes: { crowd: addLongConversation },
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
