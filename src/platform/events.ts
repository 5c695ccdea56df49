import type { AppEvents } from './register'

type Name = keyof AppEvents
type Handler<N extends Name> = (payload: AppEvents[N]) => void

const handlers = new Map<Name, Set<Handler<never>>>()

/** App-wide events by name. Everybody who listens is called at once, in the order of subscription. */
export const events = {
  /** Returns what ends the subscription. */
  on<N extends Name>(name: N, handler: Handler<N>) {
    const listeners = handlers.get(name) ?? new Set()
    handlers.set(name, listeners.add(handler))
    return () => events.off(name, handler)
  },

  /** Without a handler everybody's subscription ends. */
  off<N extends Name>(name: N, handler?: Handler<N>) {
    if (handler) handlers.get(name)?.delete(handler)
    else handlers.delete(name)
  },

  emit<N extends Name>(name: N, payload: AppEvents[N]) {
    for (const handler of [...(handlers.get(name) ?? [])]) {
      try {
        ;(handler as Handler<N>)(payload)
      } catch (error) {
        // One listener's fault keeps the event from nobody else.
        console.error(error)
      }
    }
  },
}
