import { once } from 'node:events'
import { createServer, type RequestListener, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { API, answerRequest } from './api'
import { controls, UnknownError } from './controls'
import { serveFile } from './files'
import { serveFolder } from './files/folder'
import { parseRecord, type Received, receive, sendJson } from './http'
import { createService, type Service } from './service'
import { Sessions } from './sessions'
import { Sockets } from './sockets'

interface Options {
  port: number
  socketPort: number
  /** The folder of the built app, or what serves the app instead. */
  dist?: string
  app?: (server: Server) => Promise<RequestListener>
}

export interface RunningService {
  url: string
  close(): Promise<void>
}

/** Starts one world with its API, files, controls and web socket, on this machine only. Port 0 takes a free one. */
export async function startService({ port, socketPort, dist, app }: Options): Promise<RunningService> {
  const sessions = new Sessions()
  const sockets = await Sockets.listen(sessions, socketPort)
  const service = createService(sessions, sockets)
  const server = createServer()
  const serveApp = app ? await app(server) : serveFolder(dist ?? 'dist-standin', sockets.port)
  server.on('request', async (request, response) => {
    const path = request.url ?? '/'
    if (!/^\/(api\/v1|control|static|uploads)\//.test(path)) return serveApp(request, response)
    const received = await receive(request)
    if (path.startsWith(API)) {
      const { status, reply, silence } = await answerRequest(service, received)
      if (silence === 'cut') request.socket.destroy()
      if (!silence) sendJson(response, status, reply)
    } else if (path.startsWith('/control/')) {
      const { status, answer } = control(service, received)
      sendJson(response, status, answer)
    } else serveFile(service, received, response)
  })
  server.listen(port, '127.0.0.1')
  await once(server, 'listening')
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    async close() {
      sockets.close()
      server.close()
      server.closeAllConnections()
    },
  }
}

function control(service: Service, { path, body }: Received): { status: number; answer: object } {
  const name = path.slice('/control/'.length)
  if (!Object.hasOwn(controls, name)) return { status: 404, answer: { error: `There is no control ${name}` } }
  try {
    return { status: 200, answer: controls[name](service, parseRecord(body.toString())) }
  } catch (error) {
    if (error instanceof UnknownError) return { status: 404, answer: { error: error.message } }
    throw error
  }
}
