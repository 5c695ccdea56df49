import type { ServerResponse } from 'node:http'
import { answerRequest } from './api'
import { controls } from './controls'
import { serveFile } from './files'
import { parseRecord, type Received, sendJson } from './http'
import type { Service } from './service'
import type { Subject } from './subject'
import { pick, UnknownError } from './unknown'

/** What any service has, whatever its subjects are. */
export const engine: Subject = {
  controls,
  sites: {
    api: serveRequest,
    cloud: serveRequest,
    control: serveControl,
    static: serveFile,
    uploads: serveFile,
  },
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
    const control = pick(service.subjects.controls, path.replace('/control/', ''))
    sendJson(response, 200, control(service, leaveOutEmpty(parseRecord(body.toString()))))
  } catch (error) {
    if (!(error instanceof UnknownError)) throw error
    sendJson(response, 404, { error: error.message })
  }
}

/** Many clients send null for a field that they leave out. Only the `data` of a reply can really be null. */
const leaveOutEmpty = (fields: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(fields).filter(([name, value]) => value !== null || name === 'data'))
