import { addBanners } from '../banners'
import { type Conversation, clearFor, countUnread, inChat, messagesFor, partnerOf, viewOf } from '../chat/conversation'
import { isText, kinds, type Message } from '../chat/message'
import { cut } from '../engine/lists'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import type { Person, World } from '../engine/world'
import { deleteNotices, noticeKinds, noticesOf } from '../notices/notice'
import { noteOn, visitsTo } from '../relations'
import { addCrowd } from './crowd'

const PAGE_LENGTH = 20

/** The list on the messages tab, and what waits unread in the whole app. */
export const conversations: Subject = {
  paths: {
    'im/MarkUser/getPageList': signedIn(({ fields, me, world }) => {
      const page = Math.max(1, Number(fields.page) || 1)
      const chats = chatsOf(world, me)
      const shown = cut(chats, { page, limit: PAGE_LENGTH })
      const older = chats.slice(page * PAGE_LENGTH)
      return done({
        list_data: { list: shown.map((chat) => toRow(world, chat, me)), count: chats.length },
        // What waits unread on the later pages. On these, 0 stands for the end.
        ...(page === 1
          ? { data: { unread_count: sum(older, (chat) => countUnread(chat, me)) } }
          : !older.length && { unread_count: 0 }),
      })
    }),
    'mes/Message/searchV2': signedIn(({ fields, me, world }) => {
      const key = keepText(fields.searchKey).trim().toLowerCase()
      const holdsKey = (text: string) => text.toLowerCase().includes(key)
      const found = chatsOf(world, me).filter(
        (chat) =>
          holdsKey(partnerOf(world, chat, me).nickname) ||
          holdsKey(noteOn(me, partnerOf(world, chat, me)).title) ||
          messagesFor(chat, me).some(
            ({ type, content, withdrawal_status }) => isText(type) && !withdrawal_status && holdsKey(content),
          ),
      )
      return done({ chat_list: key ? found.map((chat) => toRow(world, chat, me)) : [] })
    }),
    'im/Mark/topping': inChat(({ chat, fields, me }) => {
      const isPinned = Number(fields.topping_op) === 1
      viewOf(chat, me).is_pinned = isPinned
      return done({}, isPinned ? '置顶成功' : '取消成功')
    }),
    'im/Mark/V2_delete': signedIn(({ fields, me, world }) => {
      const chosen = String(fields.mark_id ?? '').split(',')
      const chats = chatsOf(world, me).filter(({ mark_id }) => chosen.includes(String(mark_id)))
      const kinds = noticeKinds.filter((kind) => chosen.includes(kind))
      if (!chats.length && !kinds.length) return refuse('会话不存在或已删除')
      for (const chat of chats) {
        clearFor(chat, me)
        Object.assign(viewOf(chat, me), { is_hidden: true, is_pinned: false })
      }
      deleteNotices(world, me, kinds)
      return done({}, '删除成功')
    }),

    'user/ImRead/getCount': signedIn(({ me, world }) => {
      const chats = sum(chatsOf(world, me), (chat) => countUnread(chat, me))
      const notices = noticesOf(world, me).filter(({ is_read }) => !is_read).length
      return done({
        message_sun: chats + notices,
        msg_sun: chats + notices,
        z_chat_count: chats,
        z_message_count: notices,
        visitor_sun: visitsTo(world, me).filter(({ status }) => !status).length,
      })
    }),
    'mes/Message/upMessage': signedIn(({ fields, me, world }) => {
      if (Number(fields.type) === 1) {
        for (const visit of visitsTo(world, me)) visit.status = 1
        return done()
      }
      for (const chat of chatsOf(world, me))
        for (const message of chat.messages) if (message.to === me.id) message.is_read = 1
      for (const notice of noticesOf(world, me)) notice.is_read = 1
      return done()
    }),
  },
  cast: (world) => addBanners(world, 22, '说出来，会轻一点'),
  scenes: { crowd: addCrowd },
}

/** A person's list: pinned ones first, then the latest. */
function chatsOf(world: World, me: Person): Conversation[] {
  const isPinned = (chat: Conversation) => (chat.views?.[me.id]?.is_pinned ? 1 : 0)
  const time = (chat: Conversation) => latestOf(chat, me)?.timestamp ?? chat.opened_at
  return Object.values(world.conversations)
    .filter(({ members, views }) => members.includes(me.id) && !views?.[me.id]?.is_hidden)
    .sort((a, b) => isPinned(b) - isPinned(a) || time(b) - time(a) || b.mark_id - a.mark_id)
}

/** Hints on gift coupons are shown to listeners only. */
const latestOf = (chat: Conversation, me: Person) =>
  messagesFor(chat, me).findLast(({ type }) => type !== kinds.couponNotice || me.identity_id > 0)

function toRow(world: World, chat: Conversation, me: Person) {
  const partner = partnerOf(world, chat, me)
  const last = latestOf(chat, me)
  return {
    mark_id: chat.mark_id,
    mark_tid: chat.members[0],
    mark_fid: chat.members[1],
    mark: 'chat',
    top: chat.views?.[me.id]?.is_pinned ? 1 : 0,
    picture: partner.headimg,
    sock_online: partner.online_state,
    title: partner.nickname,
    note: noteOn(me, partner).title,
    number: countUnread(chat, me),
    create_time: last?.timestamp ?? chat.opened_at,
    ...(last && {
      chat_id: last.mid,
      type: last.type,
      withdrawal_status: last.withdrawal_status,
      content: preview(last, me, partner),
    }),
  }
}

const previews: Record<number, string> = { [kinds.coupon]: '[优惠券]', [kinds.invitation]: '[邀请好友]' }

function preview({ type, sub_type, content, from, withdrawal_status }: Message, me: Person, partner: Person) {
  if (withdrawal_status) return `${from === me.id ? '你' : partner.nickname}撤回一条消息`
  if (sub_type === 'notice' && type !== kinds.helpPost && type !== kinds.listeners) return content
  return isText(type) ? content : (previews[type] ?? '')
}

const sum = <T>(list: T[], count: (item: T) => number) => list.reduce((total, item) => total + count(item), 0)
