import { api } from '@/common/api'
import { hasSucceeded, tellFailure } from '@/common/api/success'
import { setBaseUrl } from '@/common/tools/addresses'
import { createSecret } from '@/common/tools/secret'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { wechatBridge } from '@/platform/vendors/wechatBridge'
import { present } from '@/platform/view/present'
import type { Outcome } from '.'
import { goElsewhere, wayTo } from './away'

const outcomes = { ok: 'reported', cancel: 'cancelled', fail: 'returned' } as const

/** Inside WeChat, with what the service has prepared for it. */
export const payByBridge = async (order: unknown): Promise<Outcome> => outcomes[await wechatBridge.pay(order)]

/** On a desktop: with the phone that scans the code. */
export async function payByCode(code: string, isPaid: (isNoticed: boolean) => Promise<boolean>): Promise<Outcome> {
  const view = await import('@/features/payment/PayCode.vue').catch(() => undefined)
  if (!view || !code) {
    tellFailure(view ? false : null)
    return 'unsent'
  }
  return (await present<boolean>(view.default, { code, isPaid })) ? 'paid' : 'returned'
}

interface Journey {
  /** What is sent once WeChat has said who pays. */
  request: object
  /** The path of the chat that the payment leads to. */
  chat?: string
  /** After the payment the app opens the page of the sheet again, not the one beneath it. */
  isOnSheet?: boolean
  scope?: 'snsapi_base' | 'snsapi_userinfo'
  returnPage?: 'pages/module_utterance/wxpay' | 'pages/module_my/wxpay' | 'pages/module_home/exam/wxapp'
}

/** Asks WeChat who pays. WeChat then opens a page of the app that makes the payment, in place of this one. */
export async function authorise({
  request,
  chat,
  isOnSheet,
  scope = 'snsapi_base',
  returnPage = 'pages/module_utterance/wxpay',
}: Journey): Promise<Outcome> {
  const state = createSecret()
  const reply = await api.POSTWECHACODE({ url: setBaseUrl(`/${returnPage}`), scope, state }, { url: 'text' })
  if (!hasSucceeded(reply)) return 'unsent'
  const go = wayTo(reply.data.url, 'replace')
  storage.set('pay_data', { ...request })
  storage.set('pay_state', state)
  storage.set('pay_option', chat ?? '')
  storage.set('pay_from', pages.stack.at(isOnSheet ? -1 : -2)?.url ?? '')
  return goElsewhere(go)
}
