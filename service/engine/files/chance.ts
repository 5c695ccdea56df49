/** Picks that look random and are always the same for the same text. */
export function chanceFor(text: string) {
  let state = [...text].reduce((sum, letter) => Math.imul(sum ^ letter.charCodeAt(0), 0x9e3779b1) ^ (sum >>> 13), 7)
  const next = () => {
    state = Math.imul(state ^ (state >>> 15), 0x2c1b3c6d) + 0x9e3779b9
    return ((state ^ (state >>> 13)) >>> 0) / 2 ** 32
  }
  return {
    pick: <Choice>(choices: readonly Choice[]): Choice => choices[Math.floor(next() * choices.length)],
    between: (from: number, to: number) => Math.round(from + next() * (to - from)),
  }
}

export type Chance = ReturnType<typeof chanceFor>
