import { TabIndex } from '@/common/routes'
import { pages } from '@/platform/pages/stack'
import { tabs } from '@/platform/pages/tabs'
import { session } from './state'

let isOpening = false

/** From now on a tap on the messages tab leads somebody who is not signed in to the log-in page. */
export function createView() {
  tabs.intercept((index) => {
    if (index !== TabIndex.Messages || session.token) return false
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
