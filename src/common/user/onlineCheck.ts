import { api } from '@/common/api'
import { Close, Open } from '@/common/store/socket'
import { store } from '@/common/store/state'
import { connectionId } from './connectionId'
import { session } from './state'

const REST_MS = 6000

let resting: ReturnType<typeof setTimeout> | undefined

/** Makes sure that the service still sees this phone: at once with 1, otherwise when the person has stayed on a tab for a while. */
export function getWebsocketisOnline(mode?: 1) {
  if (!session.token) return
  if (mode === 1) return openWebsocketisOnline()
  checkIn(REST_MS, REST_MS)
}

function checkIn(ms: number, nextMs: number) {
  clearTimeout(resting)
  resting = setTimeout(openWebsocketisOnline, ms, nextMs)
}

/** Asks whether the service still sees this phone. Without an answer it asks again, at growing intervals. */
async function openWebsocketisOnline(againInMs = REST_MS) {
  const { token } = session
  if (!token) return
  const client_id = connectionId()
  // Without a socket the id comes from an earlier run, and the service may still take that one for alive.
  if (client_id && store.SocketTask) {
    const reply = await api.POSTWEBSOCKETISONLINE({ client_id }, { isOnline: 'number' })
    if (session.token !== token) return
    if (reply === null) return checkIn(againInMs, 2 * againInMs)
    if (reply.data?.isOnline !== 0) return
  }
  Close()
  Open()
}
