import { watch } from 'vue'
import { api } from '@/common/api'
import { $store } from '@/common/store'
import type { OutgoingFrame } from '@/common/store/frames'
import { TOOLS } from '@/common/tools'
import { $user } from '@/common/user'
import { showToast } from '@/platform/messages'
import type { ChatMessage } from './message'
import type { Room } from './room'

export interface Outgoing {
  type: number
  conten: string
  /** How the partner's app is told of it. */
  frame: 'text' | 'img' | 'voice' | 'order'
  voice_time?: number
  is_violation?: unknown
}

type ChatFrame = Extract<OutgoingFrame, { chat_key: string }>

/** What the service has made of a message. */
interface Saved {
  mid: number | ''
  content: string
}

export interface SavingHands {
  /** Where the person came from, as the service wants to know it with every message. */
  origin(): Partial<Parameters<typeof api.POSTCHATSAVEV>[0]>
  /** How the service files pictures and sounds, where it is not the usual way. */
  folders?: Record<'img' | 'im', { type: string; directory: string }>
  /** After every attempt to save. */
  onSaved(isSaved: boolean): void
  readNews(): Promise<void>
}

/** Tells whether the same person still talks in the same conversation: an upload may outlast both. */
export function watchRoom(room: Room) {
  const { mark_id } = room
  const { id } = room.userinfo
  return () => room.mark_id === mark_id && room.userinfo.id === id
}

/** The road that every message takes: a file to the service, the message itself, then a frame to the partner's open chat. */
export function useSaving(room: Room, quoteId: () => number | '' | undefined, hands: SavingHands) {
  async function uploadFile(file: File, directory: 'img' | 'im') {
    const { userinfo, to_userinfo, mark_id } = room
    const folder = hands.folders?.[directory] ?? { type: directory, directory: 'im' }
    const formData = { tid: userinfo.id, fid: to_userinfo.id, mark_id, ...folder }
    const isSameRoom = watchRoom(room)
    const options = { filePath: file, name: 'file', formData }
    const reply = await api.POSTUPLOADFORMUPLOAD(options, { url: 'text', is_violation: 'raw' })
    if (isSameRoom() && reply && reply.code === 1 && reply.data?.url) return reply.data
  }

  /** Nothing when it was not saved; a refusal has been shown. `findEntry` finds the message in the list, if it stands there. */
  async function saveMessage(message: Outgoing, findEntry: () => ChatMessage | undefined): Promise<Saved | undefined> {
    const { type, conten, frame, voice_time, is_violation = '' } = message
    const { mark_id, userinfo, to_userinfo } = room
    const people = { tid: userinfo.id, fid: to_userinfo.id }
    const fields = { ...people, mark_id, conten, type, quote_id: quoteId(), is_violation, voice_time }
    const reply = await api.POSTCHATSAVEV(
      { ...fields, message_type: $user.message_type, ...hands.origin() },
      { onId: 'id', row: { conten: 'kept?' } },
    )
    let saved: Saved | undefined
    if (reply && reply.code === 1 && reply.data) {
      const { onId, row } = reply.data
      saved = { mid: onId, content: frame === 'text' ? (row?.conten ?? conten) : conten }
    } else if (reply) {
      showToast(reply.msg)
    } else if (reply === null) {
      // Only the reply may have been lost.
      await hands.readNews()
      const entry = findEntry()
      if (entry?.mid) saved = { mid: entry.mid, content: entry.urlcode ?? conten }
    }
    hands.onSaved(saved !== undefined)
    if (saved) {
      const chat_key = crypto.randomUUID?.() ?? TOOLS.generateUniqueId()
      announce({ ...people, text: saved.content, type: frame, chat_key, push_mid: saved.mid, voice_time })
    }
    return saved
  }

  return { uploadFile, saveMessage }
}

/** Shows a message in the partner's open chat at once; where the own connection is down, with the next one. */
function announce(frame: ChatFrame) {
  const isOpen = $store.IsOpen
  $store.send(frame)
  if (isOpen) return
  const stop = watch(
    () => $store.client_id,
    () => {
      stop()
      if ($user.userinfo.id === frame.tid) $store.send(frame)
    },
  )
}
