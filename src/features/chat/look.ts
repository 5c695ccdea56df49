import { $user } from '@/common/user'
import { isText, Kind, kinds } from './kinds'
import type { ChatMessage } from './message'

/** What a list makes of its messages. */
export interface Look {
  /** What is drawn of what people send; everything without it. */
  kinds?: readonly number[]
  /** What the service says: to everybody, to those whom it is meant for, or not at all. */
  notices: 'all' | 'meant' | 'none'
  /** A line stands where something was recalled. */
  showsRecalled: boolean
  ownSide: 'left' | 'right'
  /** Beside own messages, or also beside quotes of both. */
  readMarks: 'all' | 'own' | 'none'
  /** Whether a resting finger opens the menu. */
  hasMenu(message: ChatMessage): boolean
  /** While the menu is open, a tap on a sound or a picture only closes it. */
  yieldsToMenu: boolean
  /** The talk goes on here: what cards and notices offer can be used. */
  isLive: boolean
  /** The partner's head leads to their page. */
  opensPartner: boolean
}

export const chatLook: Look = {
  notices: 'all',
  showsRecalled: true,
  ownSide: 'right',
  readMarks: 'all',
  hasMenu: ({ type }) => kinds[type]?.hasMenu ?? false,
  yieldsToMenu: true,
  isLive: true,
  opensPartner: true,
}

/** Messages to choose from. */
export const evidenceLook: Look = { ...chatLook, readMarks: 'own', hasMenu: () => false, isLive: false }

export const historyLook: Look = {
  kinds: [Kind.Text, Kind.Picture, Kind.Voice],
  notices: 'none',
  showsRecalled: false,
  ownSide: 'left',
  readMarks: 'none',
  hasMenu: isText,
  yieldsToMenu: false,
  isLive: false,
  opensPartner: true,
}

/** The talk with the service itself. */
export const serviceLook: Look = {
  ...historyLook,
  kinds: [Kind.Text, Kind.Picture, Kind.Voice, Kind.Quote],
  notices: 'meant',
  ownSide: 'right',
  readMarks: 'own',
  isLive: true,
  opensPartner: false,
}

const EVERYBODY = 2

/** What stands for this message in the list; nothing when it is not drawn. */
export function drawnAs(row: ChatMessage, look: Look) {
  if (row.sub_type === 'message') {
    if (look.kinds && !look.kinds.includes(row.type)) return
    if (!row.withdrawal_status) return 'message'
    return look.showsRecalled ? 'recalled' : undefined
  }
  if (look.notices === 'none') return
  if (row.type === Kind.CouponNotice) return row.push_staus === 1 && $user.isListener ? 'notice' : undefined
  if (row.type === Kind.Text) return look.notices === 'all' || isMeant(row) ? 'notice' : undefined
  if (!look.kinds && kinds[row.type]?.from === 'service') return 'card'
}

const isMeant = ({ push_staus }: ChatMessage) =>
  push_staus === EVERYBODY || push_staus === ($user.userinfo.identity_id ?? 0)
