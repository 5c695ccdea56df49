/** No address or number has Chinese characters or emoji in it. */
export const tidyContact = (text: string) =>
  text.replace(/[\u4e00-\u9fa5]/g, '').replace(/[\u00a9\u00ae\u2000-\u3300\u{1f000}-\u{1fbff}]\ufe0f?/gu, '')
