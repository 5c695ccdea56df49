import { Close, Open, send } from './socket'
import { store } from './state'
import { getWallet } from './wallet'

/** What many pages share and none owns, with the web socket to the service. */
export const $store = Object.assign(store, { Open, Close, send, getWallet })
