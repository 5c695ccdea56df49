import { app } from '@/platform/app'
import { events } from '@/platform/events'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { type PushExtras, type PushNotification, push, type SystemMessage } from '@/platform/vendors/push'
import { callPages } from './store/callPages'

type Address = `/${string}`

const CHAT = 'pages/module_utterance/chat'

/** After the tap on a system notification the app needs a moment until it can open a page. */
const OPENING_MS = 1000

/** Decides whether a tapped notification may open its page: teenage mode can forbid it. */
let letThrough = (go: () => void) => go()
export const guardTappedPushes = (guard: typeof letThrough) => {
  letThrough = guard
}

/** Counts all notifications of this run; showing the app clears the icon, not the count. */
let arrived = 0

/** Receives notifications from now on. */
export function startPush() {
  push.start(
    {
      connection: (isConnected) => events.emit('connectStatusChange', isConnected),
      notification: openPushTarget,
      customMessage: ({ extras }) => {
        if (toNumber(extras?.push_type) === 4 && !app.isForeground && app.platform === 'android') push.bringToFront()
      },
      systemMessage: (message) => (message.type === 'click' ? openSystemPushTarget(message) : showMessage(message)),
    },
    app.hasConsent,
  )
  push.getClientId().then((id) => id && storage.set('clientInfo', id))
}

function openPushTarget({ notificationEventType, extras }: PushNotification) {
  app.setBadge(++arrived)
  if (notificationEventType !== 'notificationOpened' || !extras) return

  letThrough(() => follow(extras))
}

/** Leads where the notification points, unless that would tear somebody out of a call. */
function follow(extras: PushExtras) {
  const type = toNumber(extras.type)
  if (type === 1) pages.switchTab(toAddress(extras.url))
  else if (type === 0) openPage(toAddress(extras.url))
  else followKind(extras)
}

function openPage(url: Address) {
  if (pages.isTop(...callPages)) return
  if (pages.isTop('pages/module_home/matching/orderHall')) pages.replace(url)
  else pages.push(url)
}

function followKind({ push_type, jump_param }: PushExtras) {
  const kind = toNumber(push_type)
  if (kind === 0) pages.switchTab('pages/home/home')
  if ((kind === 1 || kind === 2) && !pages.isTop(...callPages)) pages.switchTab('pages/recommended/recommended')
  if (kind === 3) {
    const chat: Address = `/${CHAT}?param=${jump_param}`
    if (pages.isTop(CHAT)) pages.replace(chat)
    else pages.push(chat)
  }
}

function openSystemPushTarget({ payload }: SystemMessage) {
  const target = findTarget(payload)
  if (target) setTimeout(() => letThrough(() => pages.push(toAddress(target))), OPENING_MS)
}

/** A running app shows the phone's own messages itself. */
function showMessage(message: SystemMessage) {
  const text = message.content ?? ''
  if (app.platform === 'ios') return push.createLocalNotification({ content: text, payload: JSON.stringify(message) })
  const record = parseRecord(text)
  push.createLocalNotification(
    record
      ? { title: String(record.title ?? ''), content: String(record.content ?? ''), payload: record }
      : { content: text, payload: message.payload },
  )
}

/** The target is the payload itself, or lies in it, as a record or its JSON text. */
function findTarget(payload: unknown): string | undefined {
  const record = typeof payload === 'string' ? parseRecord(payload) : payload
  if (record) return findTarget((record as PushExtras).payload)
  return typeof payload === 'string' ? payload : undefined
}

function parseRecord(text: string): PushExtras | undefined {
  try {
    const value = JSON.parse(text)
    return typeof value === 'object' && value !== null ? value : undefined
  } catch {
    return undefined
  }
}

/** Numbers may come as texts, an empty one counts as 0; what is missing is no number. */
const toNumber = (value: unknown) => Number(value ?? Number.NaN)

const toAddress = (url: unknown): Address => `/${String(url ?? '').replace(/^\//, '')}`
