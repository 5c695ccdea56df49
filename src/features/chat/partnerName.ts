/** As the person calls them, or else as they call themselves. */
export const partnerName = ({ note, nickname }: { note?: { title?: string }; nickname: string }) =>
  note?.title || nickname
