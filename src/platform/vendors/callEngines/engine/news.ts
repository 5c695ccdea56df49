/*
 * Filters what a vendor reports during one stay before it reaches the engine's listeners. Two sets
 * and a flag remember who is present, whose picture is on and whether the connection is lost; the
 * listeners not replaced here are inherited as they are.
 */
import type { CallListeners } from '..'
import type { Screens } from './screens'

/** What a vendor tells about one stay, put in order: everything once, and nothing after its end. */
export function inOrder(listeners: CallListeners, screens: Screens, isOver: () => boolean): CallListeners {
  const present = new Set<string>()
  const seen = new Set<string>()
  let isLost = false

  function picture(person: string, isOn: boolean) {
    if (isOver() || isOn === seen.has(person)) return
    if (isOn) seen.add(person)
    else {
      seen.delete(person)
      screens.show(person, null)
    }
    listeners.picture(person, isOn)
  }

  return Object.assign(Object.create(listeners) as CallListeners, {
    picture,
    connection(...news: Parameters<CallListeners['connection']>) {
      const [state] = news
      // A 'back' with no 'lost' before it is dropped. 'ended' passes at any time, but the engine
      // then leaves, so `isOver` holds back a second one.
      if (isOver() || (state !== 'ended' && isLost === (state === 'lost'))) return
      isLost = state === 'lost'
      listeners.connection(...news)
    },
    personCame(person: string) {
      if (isOver() || present.has(person)) return
      present.add(person)
      listeners.personCame(person)
    },
    personWent(person: string, why: 'left' | 'lost') {
      if (isOver() || !present.delete(person)) return
      picture(person, false)
      listeners.personWent(person, why)
    },
  })
}
