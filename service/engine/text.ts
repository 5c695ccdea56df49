const entities: Record<string, string> = { '<': '&lt;', '>': '&gt;', '"': '&quot;' }

/** The form in which texts of people are kept: no live markup, emoji as numeric entities. */
export const keepText = (text: unknown): string =>
  String(text ?? '')
    .replace(/[<>"]/g, (sign) => entities[sign])
    .replace(/[\u{10000}-\u{10ffff}]/gu, (sign) => `&#${sign.codePointAt(0)};`)

/** For texts that stand in a page or picture of the service's own. */
export const escapeMarkup = (text: string): string => text.replace(/[<>&"]/g, (sign) => `&#${sign.charCodeAt(0)};`)
