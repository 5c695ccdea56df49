import { toPlainText } from '@/platform/view/richText'

/** As the person calls them, or else as they call themselves. */
export const partnerName = ({ note, nickname }: { note?: { title?: string }; nickname: string }) =>
  toPlainText(note?.title ?? '') || nickname
