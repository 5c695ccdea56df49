let imageHost = ''

/** The host in front of relative picture paths. */
export function setImageHost(host: string) {
  imageHost = host
}

/** What the person typed, for the clipboard and for editing again. */
export function toPlainText(text: string) {
  return text
}

export const getImageHost = () => imageHost
