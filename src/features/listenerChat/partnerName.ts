import { toPlainText } from '@/platform/view/richText'
import type { ChatRoom } from './useConversation'

/** As the person calls them, or else as they call themselves. */
export const partnerName = ({ to_userinfo: { note, nickname } }: Pick<ChatRoom, 'to_userinfo'>) =>
  toPlainText(note?.title ?? '') || nickname
