import { app, setForeground } from '@/platform/app'
import { events } from '@/platform/events'
import { pages } from '@/platform/pages/stack'
import type { StorageKeys } from '@/platform/register'
import { storage } from '@/platform/storage'
import { callEngines } from '@/platform/vendors/callEngines'
import type { Arrival } from '@/platform/vendors/push/double'
import { isFirstLoad, type Phone, phone, startPhone } from './phone'
import { plugInDoubles } from './ports'

declare global {
  interface Window {
    /** For the console and for tests. The app adds its shared objects. */
    velqa: Record<string, unknown>
  }
}

/**
 * Makes this window a phone of its own, as its address asks. To be called before anything reads the store or `app`.
 * The address counts once: a reload, or a way back from a provider, finds the window as it was.
 */
export async function prepareWindow() {
  startPhone()
  plugInDoubles()
  const user = Number(new URLSearchParams(location.search).get('user'))
  if (isFirstLoad && user) await signIn(user)

  window.velqa = {
    events,
    pages,
    storage: storedKeys,
    app: (state: 'background' | 'foreground') => setForeground(state === 'foreground'),
    push: async (arrival: Arrival) => (await import('@/platform/vendors/push/double')).receive(arrival),
    callEngines,
    /** Changes what the phone offers, and tells all of it. */
    device: ({ permissions, ...offers }: Partial<Phone> = {}) => {
      Object.assign(phone, offers)
      Object.assign(phone.permissions, permissions)
      return { ...phone }
    },
  }
}

async function signIn(id: number) {
  const reply = await fetch('/control/login', { method: 'POST', body: JSON.stringify({ id }) })
  const session = await reply.json()
  if (!session.token) return console.error(`Nobody in the cast has the id ${id}; this window starts signed out.`)
  const { token, user } = session
  for (const [key, value] of Object.entries({ token, userinfo: user, set_uid: user.id }))
    storage.set(key as never, value as never)
  app.giveConsent()
}

/** The stored values as members of one object, by their plain names. */
const storedKeys = new Proxy({} as StorageKeys, {
  get: (_, key) => (typeof key === 'string' ? storage.get(key as never) : undefined),
  set: (_, key, value) => {
    storage.set(key as never, value as never)
    return true
  },
  deleteProperty: (_, key) => {
    storage.remove(key as never)
    return true
  },
  has: (_, key) => storage.get(key as never) !== undefined,
  ownKeys: () => storage.keys(),
  getOwnPropertyDescriptor: (_, key) => {
    const value = storage.get(key as never)
    return value === undefined ? undefined : { value, writable: true, enumerable: true, configurable: true }
  },
})
