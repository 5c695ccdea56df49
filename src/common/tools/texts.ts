/** Emoji as numeric entities: the service keeps no characters beyond the basic plane. */
export const utf16toEntities = (text: string) =>
  text.replace(/[\u{10000}-\u{10FFFF}]/gu, (character) => `&#${character.codePointAt(0)};`)
