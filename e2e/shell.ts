import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { BrowserContext, Page } from '@playwright/test'
import { android, ios } from '../capacitor.config.js'

type Platform = 'android' | 'ios'

/** By "Plugin.method". A text is the reason of a refusal, null leaves the app waiting. What is missing is just done. */
type Answers = Record<string, object | string | null>

interface Phone {
  /** What the app has asked of the phone: "Plugin.method", with its options. */
  calls: [string, Record<string, unknown>][]
  answers: Answers
  /** Something happens: "Plugin.event". Whoever does not listen yet hears of it later. */
  tell(event: string, data?: object): void
}

declare global {
  interface Window {
    phone: Phone
  }
}

/**
 * Lets the pages of this browser run in a phone's shell. All of it that runs in the page is Capacitor's own; only the
 * phone's side is played. That has just the methods which the plug-ins' native code offers on this kind of phone.
 */
export async function insideShell(context: BrowserContext, platform: Platform, answers: Answers = {}) {
  const assets = platform === 'android' ? 'android/capacitor/src/main' : 'ios/Capacitor/Capacitor'
  const given = { platform, answers, headers: headersOf(platform), purchases: purchaseMethods() }
  const content = [
    `(${playPhone})(${JSON.stringify(given)})`,
    readFileSync(`node_modules/@capacitor/${assets}/assets/native-bridge.js`, 'utf8'),
  ]
  // In one piece: several have no order.
  await context.addInitScript({ content: content.join('\n') })
}

export const asked = (page: Page, name: string) =>
  page.evaluate((name) => window.phone.calls.flatMap(([call, options]) => (call === name ? [options] : [])), name)

function headersOf(platform: Platform) {
  const { includePlugins } = platform === 'android' ? android : ios
  const own = platform === 'android' ? 'android/app/src/main/java' : 'ios/App/App'
  const sources = [own, ...includePlugins.map((name) => `node_modules/${name}/${platform}`).filter(existsSync)]
  return sources.flatMap((folder) => (platform === 'android' ? readAndroid(folder) : readIos(folder)))
}

const everyPlugin = [
  { name: 'addListener' },
  { name: 'removeListener' },
  ...['removeAllListeners', 'checkPermissions', 'requestPermissions'].map((name) => ({ name, rtype: 'promise' })),
]

function readAndroid(folder: string) {
  return codeOf(folder, /\.(java|kt)$/).flatMap((code) => {
    const [, marks, type] = code.match(/@CapacitorPlugin\b([\s\S]*?)\bclass (\w+)/) ?? []
    if (!type) return []
    const methods = [...code.matchAll(/@PluginMethod\b[\s\S]*?(?:void|fun) (\w+)\(/g)]
    return header(marks.match(/\bname = "(\w+)"/)?.[1] ?? type, methods)
  })
}

function readIos(folder: string) {
  return codeOf(folder, /\.swift$/).flatMap((code) => {
    const name = code.match(/\bjsName = "(\w+)"/)?.[1]
    return name ? header(name, [...code.matchAll(/CAPPluginMethod\(\s*name: "(\w+)"/g)]) : []
  })
}

const header = (name: string, methods: RegExpMatchArray[]) => ({
  name,
  methods: [...everyPlugin, ...methods.map(([, name]) => ({ name, rtype: 'promise' }))],
})

/** The purchases' plug-in is of an older kind. */
const purchaseMethods = () =>
  [
    ...readFileSync('node_modules/cordova-plugin-purchase/src/ios/InAppPurchase.m', 'utf8').matchAll(
      /^- ?\(void\) ?(\w+): ?\(CDVInvokedUrlCommand/gm,
    ),
  ].map(([, name]) => name)

const codeOf = (folder: string, kind: RegExp) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((path) => kind.test(path) && !/test/i.test(path))
    .map((path) => readFileSync(join(folder, path), 'utf8'))

interface Given {
  platform: Platform
  answers: Answers
  headers: object[]
  purchases: string[]
}

interface Call {
  callbackId: string
  pluginId: string
  methodName: string
  options: Record<string, unknown>
}

/** Runs in the page, before the bridge. */
function playPhone({ platform, answers, headers, purchases }: Given) {
  const calls: Phone['calls'] = []
  const listeners = new Map<string, Call>()
  const untold = new Map<string, object[]>()
  // biome-ignore lint/suspicious/noExplicitAny: what the shell and the older plug-in put there
  const shell = window as unknown as Record<string, any>

  function answer(call: Call, data?: object | string) {
    const isRefused = typeof data === 'string'
    const result = {
      ...call,
      success: !isRefused,
      ...(isRefused ? { error: { message: data } } : { data: data ?? {} }),
    }
    if (platform === 'ios') shell.Capacitor.fromNative(result)
    else shell.androidBridge.onmessage({ data: JSON.stringify(result) })
  }

  function receive(call: Call) {
    const { pluginId, methodName, options } = call
    if (methodName !== 'addListener') {
      const name = `${pluginId}.${methodName}`
      calls.push([name, options])
      const data = name === 'Phone.unfinishedPurchases' ? { sold: readSold() } : answers[name]
      return data === null ? undefined : setTimeout(() => answer(call, data))
    }
    const event = `${pluginId}.${options.eventName}`
    listeners.set(event, call)
    for (const data of untold.get(event) ?? []) setTimeout(() => answer(call, data))
    untold.delete(event)
  }

  window.phone = {
    calls,
    answers,
    tell(event, data = {}) {
      const listener = listeners.get(event)
      if (listener) answer(listener, data)
      else untold.set(event, [...(untold.get(event) ?? []), data])
    },
  }
  shell.Capacitor = { DEBUG: false, isLoggingEnabled: false, Plugins: {}, PluginHeaders: headers }
  if (platform === 'android') shell.androidBridge = { postMessage: (text: string) => receive(JSON.parse(text)) }
  else {
    shell.webkit = { messageHandlers: { bridge: { postMessage: receive } } }
    shell.cordova = { exec: playStore(purchases) }
  }

  /** What Apple has sold outlives the app until it is finished. The plug-in tells of it once. */
  function readSold(): { transaction: string; product: string }[] {
    return JSON.parse(localStorage.getItem('app-store') ?? '[]')
  }

  function playStore(methods: string[]) {
    const write = (sold: object[]) => localStorage.setItem('app-store', JSON.stringify(sold))
    const acts: Record<string, (field: string) => unknown> = {
      purchase(product: string) {
        const transaction = `apple-${Date.now()}`
        write([...readSold(), { transaction, product }])
        const tell = () =>
          shell.storekit.transactionUpdated('PaymentTransactionStatePurchased', 0, '', transaction, product)
        setTimeout(tell, 50)
      },
      finishTransaction: (id: string) => write(readSold().filter(({ transaction }) => transaction !== id)),
      appStoreReceipt: () => ['receipt'],
    }
    return (
      done: (answer: unknown) => void,
      fail: (why: string) => void,
      _plugin: string,
      name: string,
      fields: string[],
    ) => {
      if (!methods.includes(name)) return fail(`There is no ${name}`)
      calls.push([`InAppPurchase.${name}`, { fields }])
      setTimeout(() => done(acts[name]?.(fields[0])))
    }
  }
}
