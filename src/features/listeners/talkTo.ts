import { $user } from '@/common/user'
import { introduce } from '@/features/chat/introduction'
import { layerOf, openChat } from '@/features/chat/openChat'
import type { TeacherCard } from './card'

/** From a listener's card into their chat, or to the log-in. False when it did not open. */
export function talkTo(card: TeacherCard) {
  introduce(card.id, card.name, card.picture)
  return openChat(card.id, { layer: layerOf(card, $user.userinfo), ...(card.problem ? { recommended: 1 } : {}) })
}
