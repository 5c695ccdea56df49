/** What stands in a field after somebody has typed, pasted or filled in something, cleaned by `tidy`. */
export function readTyped(event: Event, tidy: (text: string) => string): string {
  const field = event.target as HTMLInputElement
  const typed = field.value
  // Nobody can write Chinese into a field that is cleaned meanwhile.
  const cleaned = (event as InputEvent).isComposing ? typed : tidy(typed)
  if (cleaned !== typed) {
    const caret = field.selectionStart
    field.value = cleaned
    // The caret stays where the person is typing, also in the middle of the text.
    if (caret !== null) field.selectionStart = field.selectionEnd = tidy(typed.slice(0, caret)).length
  }
  return cleaned
}

/** A sum of money as people type it, on any keyboard. Its point stays: without it 80.5 would become 805. */
export function tidySum(typed: string): string {
  const [whole, ...parts] = typed
    .normalize('NFKC')
    .replace(/[^\d.,。]/g, '')
    .split(/[.,。]/)
  return parts.length ? `${whole}.${parts.join('')}` : whole
}
