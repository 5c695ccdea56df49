/** Opens the phone's dialler with the number filled in; the person starts the call. */
export function dial(number: string) {
  location.href = `tel:${number.replace(/[^\d+*#]/g, '')}`
}
