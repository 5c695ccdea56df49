/** What a message can be, by its `type`. A new one needs a row below, and its view in `item/views.ts`. */
export const Kind = {
  Text: 1,
  Picture: 2,
  Voice: 3,
  Order: 4,
  CouponNotice: 7,
  Coupon: 8,
  Invitation: 9,
  HelpPost: 10,
  Listeners: 11,
  Quote: 12,
  Gift: 13,
} as const
export type Kind = (typeof Kind)[keyof typeof Kind]

interface KindRow {
  /** In the list of conversations and in a quote: a name for it, or what it says itself, as text or as markup. */
  preview: `[${string}]` | 'text' | 'markup'
  /** What people send stands on their side, a card of the service in the middle. */
  from: 'people' | 'service'
  /** A resting finger opens the menu, which offers to quote it. */
  hasMenu: boolean
}

const table: Record<Kind, KindRow> = {
  [Kind.Text]: { preview: 'text', from: 'people', hasMenu: true },
  [Kind.Picture]: { preview: '[图片]', from: 'people', hasMenu: true },
  [Kind.Voice]: { preview: '[语音]', from: 'people', hasMenu: true },
  [Kind.Order]: { preview: '[支付订单]', from: 'people', hasMenu: false },
  [Kind.CouponNotice]: { preview: 'markup', from: 'service', hasMenu: false },
  [Kind.Coupon]: { preview: 'markup', from: 'people', hasMenu: false },
  [Kind.Invitation]: { preview: 'markup', from: 'people', hasMenu: false },
  [Kind.HelpPost]: { preview: '[树洞]', from: 'service', hasMenu: false },
  [Kind.Listeners]: { preview: '[系统推荐老师]', from: 'service', hasMenu: false },
  [Kind.Quote]: { preview: 'text', from: 'people', hasMenu: true },
  [Kind.Gift]: { preview: '[答谢礼物]', from: 'people', hasMenu: false },
}
/** The service may know more kinds than this version. */
export const kinds: Record<number, KindRow | undefined> = table

/** What somebody has typed: it can be copied, and written anew after a recall. */
export const isText = ({ type = 0 }: { type?: number }) => kinds[type]?.preview === 'text'

/** What stands for a message where there is one line for it; texts of people and of the service are drawn apart. */
export function briefOf({ type = 0, content = '' }): { text: string; mode: 'person' | 'service' } {
  const { preview = 'markup' } = kinds[type] ?? {}
  if (preview === 'markup') return { text: content, mode: 'service' }
  return { text: preview === 'text' ? content : preview, mode: 'person' }
}
