import { computed, shallowReactive } from 'vue'
import { session } from '@/common/user/state'

/** What is on its way to the service, by name: which page sends it, and whose it is. */
const underway = shallowReactive(new Map<string, { sender: symbol; person?: number }>())

/**
 * Keeps two pages from sending the same words: while one sends, the same form on any other page knows it
 * (`isElsewhere`) and sends nothing.
 */
export function useSending(name?: string) {
  const self = Symbol(name)
  const isElsewhere = computed(() => {
    const sending = name === undefined ? undefined : underway.get(name)
    return sending !== undefined && sending.sender !== self && sending.person === session.userinfo.id
  })

  return {
    isElsewhere,

    async send<Result>(run: () => Promise<Result>) {
      if (isElsewhere.value) return
      if (name === undefined) return run()
      const own = { sender: self, person: session.userinfo.id }
      underway.set(name, own)
      try {
        return await run()
      } finally {
        if (underway.get(name) === own) underway.delete(name)
      }
    },
  }
}
