import { pages } from '@/platform/pages/stack'
import { tabs } from '@/platform/pages/tabs'
import { session } from './state'

const MESSAGES_TAB = 3

let isOpening = false

/** From now on a tap on the messages tab leads somebody who is not signed in to the log-in page. */
export function createView() {
  tabs.intercept((index) => {
    if (index !== MESSAGES_TAB || session.token) return false
    openLogin()
    return true
  })
}

export function closeNativeObjView() {
  tabs.intercept(null)
}

async function openLogin() {
  if (isOpening) return
  isOpening = true
  await pages.push('pages/login/login')
  isOpening = false
}
