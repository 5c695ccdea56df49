import { markRaw } from 'vue'
import { createFrontLog } from '@/common/user/reports'
import { session } from '@/common/user/state'
import { nobody, type Partner } from '@/common/user/types'
import { showToast } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { appConfig } from '@/settings'
import { connectionFrames } from './connection'
import type { Frame, FrameHandlers, OutgoingFrame } from './frames'
import { store } from './state'

const BEAT_MS = 6000
const RETRY_MS = 2000
const BIND_REST_MS = 2000
/** At this attempt the person is told that the connection takes time. */
const PATIENCE = 4

type Timer = ReturnType<typeof setTimeout>

/** The present socket. What older ones still report is dropped. */
let newest: WebSocket | undefined
let beating: Timer | undefined
let retrying: Timer | undefined
let bindRest: Timer | undefined
let bindAgain = false

const handlers: Partial<FrameHandlers> = connectionFrames(bind)

/** What features do with their frames. */
export function handleFrames(more: Partial<FrameHandlers>) {
  Object.assign(handlers, more)
}

/** Connects; the service answers with `init`, which binds the connection. With a person it only notes the partner. */
export function Open(person: Partial<Partner> & { id?: number; nickname?: string; headimg?: string } = nobody()) {
  const userid = person.id || person.userid
  if (userid) {
    store.CurrentToUser = { userid, username: person.nickname ?? '', userpic: person.headimg ?? '' }
    return
  }
  if (store.IsOpen) return
  newest?.close()
  restartBinding()

  const socket = connect()
  if (!socket) return
  newest = socket
  store.SocketTask = markRaw(socket)

  const whileNewest =
    <Detail>(handle: (event: Detail) => void) =>
    (event: Detail) => {
      if (socket === newest) handle(event)
    }

  socket.onopen = whileNewest(() => {
    store.IsOpen = true
    stopRetrying()
  })
  socket.onmessage = whileNewest(receive)
  socket.onclose = socket.onerror = whileNewest(() => {
    rest()
    reconne()
  })
}

export function Close() {
  rest()
  store.SocketTask = false
  newest?.close()
}

/** A frame that cannot leave is lost: what it tells lies safe with the service already. */
export function send(frame: OutgoingFrame) {
  if (store.IsOpen && newest?.readyState === WebSocket.OPEN) return newest.send(JSON.stringify(frame))
  rest()
  reconne()
}

/** The network is gone. The socket may not have noticed; the next one closes it. */
export function lose() {
  rest()
  store.SocketTask = false
}

/** Tries to connect again until it succeeds or nobody is signed in. */
export function reconne() {
  if (retrying || store.IsOpen) return
  retrying = setInterval(() => {
    if (store.IsOpen || !storage.get('token')) return stopRetrying()
    Close()
    Open()
    store.reconnetime_num += 1
    if (store.reconnetime_num === PATIENCE) showToast('系统响应需要时间，请刷新页面后重试')
  }, RETRY_MS)
}

function connect() {
  try {
    return new WebSocket(appConfig.websocketUrl)
  } catch (error) {
    console.error('No web socket', error)
  }
}

function stopRetrying() {
  clearInterval(retrying)
  retrying = undefined
  store.reconnetime_num = 0
}

function receive({ data }: MessageEvent) {
  const frame = parse(data)
  if (frame && Object.hasOwn(handlers, frame.type)) handlers[frame.type]?.(frame as never)
}

/** Ids may come as texts. */
function parse(text: string): Frame | null {
  try {
    return JSON.parse(text, (name, value) => (ids.includes(name) ? Number(value) || 0 : value))
  } catch {
    return null
  }
}

const ids = ['tid', 'fid', 'push_mid', 'chat_id']

/** Ties the connection to the person. A service that keeps refusing is not asked without a pause. */
function bind() {
  if (bindRest) {
    bindAgain = true
    return
  }
  bindRest = setTimeout(() => {
    const isAsked = bindAgain
    restartBinding()
    if (isAsked) bind()
  }, BIND_REST_MS)

  const uid = session.userinfo.id ?? ''
  const frame = { uid, client_id: session.client_id, type: 'bind', client_type: session.message_type } as const
  send({ ...frame, token: session.token })
  createFrontLog('用户绑定client_id发送的参数', [frame])
  beat({ tid: uid, fid: session.CurrentToUser.userid, text: 'beat', type: 'beat' })
}

function restartBinding() {
  clearTimeout(bindRest)
  bindRest = undefined
  bindAgain = false
}

function beat(frame: OutgoingFrame) {
  clearInterval(beating)
  beating = setInterval(() => send(frame), BEAT_MS)
  store.IsOnline = true
}

function rest() {
  clearInterval(beating)
  restartBinding()
  store.IsOpen = false
  store.IsOnline = false
}
