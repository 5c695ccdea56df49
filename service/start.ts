import { once } from 'node:events'
import { createServer, type RequestListener, type Server, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { answerRequest } from './api'
import { controls, pick, UnknownError } from './controls'
import { serveFile } from './files'
import { serveFolder } from './files/folder'
import { parseRecord, type Received, receive, sendJson } from './http'
import { serveProvider } from './provider'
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
  socketPort: number
  close(): void
}

/** Starts one world with its API, files, controls and web socket, on this machine only. Port 0 takes a free one. */
export async function startService({ port, socketPort, dist, app }: Options): Promise<RunningService> {
  const sessions = new Sessions()
  const sockets = await Sockets.listen(sessions, socketPort)
  const service = createService(sessions, sockets)
  const server = createServer()
  const serveApp = app ? await app(server) : serveFolder(dist ?? 'dist-standin', sockets.port)
  server.on('request', async (request, response) => {
    const road = roads[request.url?.split('/')[1] ?? '']
    if (!road) return serveApp(request, response)
    try {
      await road(service, await receive(request), response)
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
      sockets.close()
      server.close()
      server.closeAllConnections()
    },
  }
}

type Road = (service: Service, request: Received, response: ServerResponse) => unknown

/** By the first part of the address; everything else is the app's. */
const roads: Record<string, Road> = {
  api: serveRequest,
  cloud: serveRequest,
  control: serveControl,
  provider: serveProvider,
  static: serveFile,
  uploads: serveFile,
}

async function serveRequest(service: Service, request: Received, response: ServerResponse) {
  const { status, reply, silence } = await answerRequest(service, request)
  // A browser quietly sends again what was cut before any answer began.
  if (silence === 'cut') response.writeHead(200, { 'content-length': 2 }).write('{', () => response.destroy())
  if (silence) return
  const { code, msg: message, data } = reply
  sendJson(response, status, request.path.startsWith('/cloud/') ? { result: { code, message, data } } : reply)
}

function serveControl(service: Service, { path, body }: Received, response: ServerResponse) {
  try {
    const control = pick(controls, path.replace('/control/', ''))
    sendJson(response, 200, control(service, leaveOutEmpty(parseRecord(body.toString()))))
  } catch (error) {
    if (!(error instanceof UnknownError)) throw error
    sendJson(response, 404, { error: error.message })
  }
}

/** Many clients send null for a field that they leave out. Only the `data` of a reply can really be null. */
const leaveOutEmpty = (fields: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(fields).filter(([name, value]) => value !== null || name === 'data'))
