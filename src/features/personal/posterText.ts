const LINES = 3

/**
 * An introduction on the three lines that a poster has for it. Each paragraph begins a line; after one that needed more
 * than its own, no other follows. What goes on beyond the last line ends in "…".
 */
export function layOut(text: string, width: number, widthOf: (letter: string) => number): string[] {
  const lines: string[] = []
  for (const [place, paragraph] of text.split('\n').slice(0, LINES).entries()) {
    if (lines.length > place) break
    lines.push(...breakUp([...paragraph], LINES - place))
  }
  return lines

  function breakUp(letters: string[], room: number) {
    const broken: string[] = []
    let line: string[] = []
    let filled = 0
    for (const letter of letters) {
      filled += widthOf(letter)
      if (filled <= width) line.push(letter)
      else {
        if (broken.length === room - 1) return [...broken, shorten(line)]
        broken.push(line.join(''))
        line = [letter]
        filled = 0
      }
    }
    const isFull = broken.length === room - 1 && line.length > 1 && line.at(-1) !== '…'
    const last = !isFull ? line.join('') : filled + widthOf('…') > width ? shorten(line) : `${line.join('')}…`
    return [...broken, last]
  }
}

const shorten = (line: string[]) => `${line.slice(0, -1).join('')}…`
