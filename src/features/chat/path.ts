/** "/chat/", the two people's ids, the conversation's id, and after a payment "1" with the kind of order. */
export function readPath(path: string) {
  try {
    return decodeURIComponent(path).split('/')
  } catch {
    return path.split('/')
  }
}
