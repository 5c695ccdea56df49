import { api } from '@/common/api'
import { $store } from '@/common/store'
import { TOOLS } from '@/common/tools'
import { $user } from '@/common/user'
import { showToast } from '@/platform/messages'
import type { Room } from './room'

export interface Outgoing {
  type: number
  conten: string
  /** How the partner's app is told of it. */
  frame: 'text' | 'img' | 'voice' | 'order'
  voice_time?: number
  is_violation?: number | string
}

export interface SavingHands {
  /** Where the person came from, as the service wants to know it with every message. */
  origin(): { is_visitor_page: 0 | 1; is_help_page: 0 | 1; is_home_page: 0 | 1; source?: string }
  /** After every attempt to save. */
  onSaved(isSaved: boolean): void
}

/** The road that every message takes: a file to the service, the message itself, then a frame to the partner's open chat. */
export function useSaving(room: Room, quoteId: () => number | '' | undefined, { origin, onSaved }: SavingHands) {
  async function postUpload(file: File, directory: 'img' | 'im') {
    const { userinfo, to_userinfo, mark_id } = room
    const formData = { tid: userinfo.id, fid: to_userinfo.id, mark_id, type: directory, directory: 'im' }
    const reply = await api.POSTUPLOADFORMUPLOAD({ filePath: file, name: 'file', formData })
    if (reply && reply.code === 1 && reply.data?.url) return reply.data as { url: string; is_violation?: number }
  }

  /** Nothing when it was not saved; a refusal has been shown. */
  async function chatMsgSave({ type, conten, frame, voice_time, is_violation = '' }: Outgoing) {
    const { mark_id, userinfo, to_userinfo } = room
    const reply = await api.POSTCHATSAVEV({
      tid: userinfo.id,
      fid: to_userinfo.id,
      mark_id,
      conten,
      type,
      message_type: $user.message_type,
      quote_id: quoteId(),
      is_violation,
      voice_time,
      ...origin(),
    })
    const saved = reply && reply.code === 1 && reply.data
    if (reply && reply.code !== 1) showToast(reply.msg)
    onSaved(Boolean(saved))
    if (!saved) return

    const mid = Number(saved.onId) || ('' as const)
    const content = frame === 'text' ? (saved.row?.conten ?? conten) : conten
    const chat_key = crypto.randomUUID?.() ?? TOOLS.generateUniqueId()
    $store.send({
      tid: userinfo.id,
      fid: to_userinfo.id,
      text: content,
      type: frame,
      chat_key,
      push_mid: mid,
      voice_time,
    })
    return { mid, content }
  }

  return { postUpload, chatMsgSave }
}
