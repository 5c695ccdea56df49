import { api } from '@/common/api'
import { Close, Open } from '@/common/store/socket'
import { store } from '@/common/store/state'
import { storage } from '@/platform/storage'
import { session } from './state'

const REST_MS = 6000

let resting: ReturnType<typeof setTimeout> | undefined

/** Makes sure that the service still sees this phone: at once with 1, otherwise when the person has stayed on a tab for a while. */
export function getWebsocketisOnline(mode?: 1) {
  if (!session.token) return
  if (mode === 1) return openWebsocketisOnline()
  clearTimeout(resting)
  resting = setTimeout(openWebsocketisOnline, REST_MS)
}

async function openWebsocketisOnline() {
  const { token } = session
  if (!token) return
  const client_id = store.client_id || session.client_id || storage.get('client_id')
  // Without a socket the id is that of an earlier run, which the service may still take for alive.
  if (client_id && store.SocketTask) {
    const reply = await api.POSTWEBSOCKETISONLINE({ client_id })
    if (!reply || reply.data?.isOnline !== 0 || session.token !== token) return
  }
  Close()
  Open()
}
