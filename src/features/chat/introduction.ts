interface Person {
  nickname: string
  headimg: string
}

/** Only the last one tapped, for one chat: the next session must not see how somebody calls others. */
let introduced: { id: number; person: Person } | undefined

/** What a tapped row knows of somebody: their chat slides in with name and head before the service tells more. */
export function introduce(id: number, nickname = '', headimg = '') {
  introduced = { id, person: { nickname, headimg } }
}

/** What is known of them. */
export function recall(id: number): Person {
  const known = introduced?.id === id ? introduced.person : undefined
  introduced = undefined
  return known ?? { nickname: '', headimg: '' }
}
