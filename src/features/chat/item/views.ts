import type { Component } from 'vue'
import { Kind } from '@/features/chat/kinds'
import type { ChatMessage } from '@/features/chat/message'
import CouponCard from './CouponCard.vue'
import GiftNote from './GiftNote.vue'
import HelpPostCard from './HelpPostCard.vue'
import InvitationCard from './InvitationCard.vue'
import ListenersCard from './ListenersCard.vue'
import OrderCard from './OrderCard.vue'
import PictureBubble from './PictureBubble.vue'
import VoiceBubble from './VoiceBubble.vue'

/** These are no more than their words. */
type Plain = typeof Kind.Text | typeof Kind.Quote | typeof Kind.CouponNotice

/** What draws each kind. Apart from the other table, since the list of conversations reads that before any chat is open. */
const table: Record<Exclude<Kind, Plain>, Component<{ row: ChatMessage }>> = {
  [Kind.Picture]: PictureBubble,
  [Kind.Voice]: VoiceBubble,
  [Kind.Order]: OrderCard,
  [Kind.Coupon]: CouponCard,
  [Kind.Invitation]: InvitationCard,
  [Kind.HelpPost]: HelpPostCard,
  [Kind.Listeners]: ListenersCard,
  [Kind.Gift]: GiftNote,
}
export const views: Record<number, Component | undefined> = table
