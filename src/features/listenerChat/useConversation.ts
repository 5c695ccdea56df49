import { reactive } from 'vue'
import { api } from '@/common/api'
import { $user } from '@/common/user'
import { recall } from '@/features/chat/introduction'
import type { Room } from '@/features/chat/room'

/** The partner, with what the own person has noted and what the service tells about them. */
interface PartnerRecord {
  id: number
  nickname: string
  headimg: string
  /** 0 user, 1 listener, 2 counsellor. */
  identity_id: number
  /** What a user wants solved, and in their own words. */
  tag?: { name: string }[]
  question?: string
  note?: { title?: string }
  sock_online?: number
  active_tip?: string
}

/** Which controls the service switches on for this conversation. */
type Button =
  | 'is_orders'
  | 'report_button'
  | 'customer_button'
  | 'guide_button'
  | 'words_button'
  | 'reward_button'
  | 'picture_button'
  | 'pause_button'
  | 'new_button'
  | 'gift_count_button'
  | 'home_button'

interface MarkData {
  mark_count_tip?: string
  status_v2?: number | string
  sock_online?: number
  note?: PartnerRecord['note']
  button?: Partial<Record<Button, number>>
}

const STATUS_TEXTS = ['休息中', '可接单', '忙碌中', '通话中', '服务中']

/** What the service knows about a conversation beside its messages. */
export function useConversation() {
  const createRoom = () => ({
    mark_id: '',
    userinfo: ownSpeaker() as Room['userinfo'],
    to_userinfo: { id: 0, nickname: '', headimg: '', identity_id: 0 } as PartnerRecord,
    chatMarkData: {} as MarkData,
    /** What the partner's service is doing now. */
    zx_msg: '',
    /** Guide phrases, for people who don't know how to begin. */
    list_yd: [] as { content: string }[],
    is_list_yd: true,
    orderServer: { text_time: '', tctext: {} as { status?: number; msg?: string } },
    /** 1 while a text order can be paused, 0 while it cannot; unknown before the first answer. */
    showpause: undefined as 0 | 1 | undefined,
    pausetext: '',
  })
  const room = reactive(createRoom())

  /** The two ids stand in the conversation's path, so that messages need not wait for names. */
  function enter(mark_id: string, ids: number[]) {
    const partner = ids.find((id) => id !== $user.userinfo.id)
    if (mark_id !== room.mark_id) Object.assign(room, createRoom(), { mark_id })
    if (partner && partner !== room.to_userinfo.id)
      room.to_userinfo = { id: partner, ...recall(partner), identity_id: 0 }
  }

  /** False when the service refuses the conversation, and has said why. */
  async function loadPartner() {
    const record = await $user.getChatUserInfo(room.mark_id)
    if (!record?.id) return false
    const { my_info, ...partner } = record
    room.userinfo = { ...room.userinfo, ...my_info }
    room.to_userinfo = partner
    return true
  }

  async function getUserChatStat() {
    const reply = await api.POSTGETMARKDATA({ fid: room.to_userinfo.id, mark_id: room.mark_id })
    if (!reply || !reply.data) return
    const data: MarkData = reply.data
    const { button } = data
    room.chatMarkData = data
    room.zx_msg = STATUS_TEXTS[Number(data.status_v2 || (data.status_v2 === 0 ? 0 : Number.NaN))] ?? ''
    Object.assign(room.to_userinfo, { note: data.note, sock_online: data.sock_online })
    if (button && !button.guide_button && !button.reward_button && !button.words_button) room.is_list_yd = false
  }

  async function getOrderData() {
    const reply = await api.POSTCHATGETORDERDATA({ mark_id: room.mark_id })
    if (!reply || !reply.data) return
    const { text_order, package_text_order, text_pause_order } = reply.data
    room.orderServer = { text_time: text_order?.msg || '', tctext: package_text_order ?? {} }
    room.showpause = text_pause_order?.pause_button === 1 ? 1 : 0
    room.pausetext = text_pause_order?.pause_status_msg ?? ''
  }

  async function getYdy() {
    if (room.userinfo.identity_id > 0) return
    const reply = await api.POSTGUIDELANGUAGELIST({ uid: room.to_userinfo.id })
    if (reply && Array.isArray(reply.data) && reply.data.length) room.list_yd = reply.data
  }

  return { room, enter, loadPartner, getUserChatStat, getOrderData, getYdy }
}

export type ChatRoom = ReturnType<typeof useConversation>['room']

function ownSpeaker(): Room['userinfo'] {
  const { id = 0, nickname = '', headimg = '', identity_id = 0 } = $user.userinfo
  return { id, nickname, headimg, identity_id }
}
