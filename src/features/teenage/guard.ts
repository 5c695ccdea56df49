import { session } from '@/common/user/state'
import { showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { askTeenStatus } from './useTeenStatus'

const AGAIN_MS = 3000
/** The first pause before the person is led to the sounds again, if a quick tap has opened another page. */
const TAPPED_MS = 200

/** The question for this session that is under way. */
let asking: { token: string; isOn: Promise<boolean> } | undefined

/**
 * In teenage mode only the page of sounds is open. Each tab asks at its show whether the mode is on. The question goes
 * on when the person leaves the tab, is repeated until the service answers, and then leads them to the sounds from any
 * page.
 */
export function guardTeenagers() {
  const { token } = session
  if (asking?.token !== token) asking = { token, isOn: guard(token) }
  return asking.isOn
}

/** Opens a tapped notification at once; whoever was last known to be in teenage mode waits for the service's answer. */
export async function guardNotification(open: () => void) {
  const mustWait = storage.get('isTeenager')
  if (!mustWait) open()
  const isOn = await guardTeenagers()
  if (mustWait && !isOn) open()
}

async function guard(token: string) {
  const isOn = await readMode(token)
  if (asking?.token === token) asking = undefined
  if (isOn) await openSounds(token)
  return isOn
}

async function openSounds(token: string) {
  for (let ms = TAPPED_MS; session.token === token; ms *= 2) {
    await pages.relaunch('pages/module_home/sleepaudi', { id: 1, curr: 0 })
    // Waits until pages that the person has tapped meanwhile are open.
    await pages.back(0)
    if (pages.isTop('pages/module_home/sleepaudi')) return showToast('青少年模式开启成功')
    await new Promise((done) => setTimeout(done, ms))
  }
}

async function readMode(token: string) {
  for (let ms = AGAIN_MS; token && session.token === token; ms *= 2) {
    const reply = await askTeenStatus()
    if (reply !== null) return reply !== false && reply.data?.status === 1
    await new Promise((done) => setTimeout(done, ms))
  }
  return false
}
