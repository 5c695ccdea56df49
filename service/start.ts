import { once } from 'node:events'
import { createServer, type RequestListener, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { followRoom } from './calls/call'
import { Rooms } from './calls/rooms'
import { serveFolder } from './engine/files/folder'
import { receive, sendJson } from './engine/http'
import { createService, reachOf } from './engine/service'
import { Sessions } from './engine/sessions'
import { Sockets } from './engine/sockets'
import { subjects } from './subjects'

export type { Person } from './engine/world'

/** Strangers' pages neither show the app nor lead it. Whoever serves it to people sends the same (docs/serving.md). */
const HEADERS = new Headers({
  'content-security-policy': "frame-ancestors 'self' https://localhost capacitor://localhost",
  'cross-origin-opener-policy': 'same-origin',
})

interface Options {
  port: number
  socketPort: number
  /** The folder of the built app, or what serves the app instead. */
  dist?: string
  app?: (server: Server) => Promise<RequestListener>
}

export interface RunningService {
  url: string
  socketPort: number
  close(): void
}

/** Starts one world with its API, files, controls and web socket, on this machine only. Port 0 takes a free one. */
export async function startService({ port, socketPort, dist, app }: Options): Promise<RunningService> {
  const sessions = new Sessions()
  const sockets = await Sockets.listen(sessions, socketPort)
  const service = createService(subjects, sessions, sockets)
  const server = createServer()
  const rooms = new Rooms(server, {
    follow: (move) => followRoom(reachOf(service), move),
    patience: () => service.world.away_ms,
  })
  const serveApp = app ? await app(server) : serveFolder(dist ?? 'dist-standin', sockets.port)
  server.on('request', async (request, response) => {
    const site = service.subjects.sites[request.url?.split(/[/?]/)[1] ?? '']
    if (!site) {
      response.setHeaders(HEADERS)
      return serveApp(request, response)
    }
    try {
      const received = await receive(request)
      if (received) await site(service, received, response)
      else sendJson(response, 413, { code: 0, msg: '发送的内容过大', data: {} })
    } catch (error) {
      if (request.destroyed && !request.complete) return
      console.error(`${request.url}:`, error)
      sendJson(response, 500, { code: 0, msg: '服务出错了', data: {} })
    }
  })
  server.listen(port, '127.0.0.1')
  await once(server, 'listening')
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    socketPort: sockets.port,
    close() {
      service.timers.clear()
      sockets.close()
      rooms.close()
      server.close()
      server.closeAllConnections()
    },
  }
}
