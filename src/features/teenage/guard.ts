import { session } from '@/common/user/state'
import { showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { askTeenStatus } from './useTeenStatus'

const AGAIN_MS = 3000
/** After somebody has tapped their way past the page that was opening. */
const TAPPED_MS = 200

/** The session whose mode is being asked about, and the answer to come. */
let asking: { token: string; isOn: Promise<boolean> } | undefined

/**
 * In teenage mode only the sounds are open. A tab asks at each show, and no quick tap or lost answer leads around it: the
 * question outlives the page, is repeated until it has been heard, and leads away from wherever the person is by then.
 * Tells whether the mode is on.
 */
export function guardTeenagers() {
  const { token } = session
  if (asking?.token !== token) asking = { token, isOn: guard(token) }
  return asking.isOn
}

/** What was tapped opens at once, but for whom the mode was on when it was last heard of: they wait for the answer. */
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
    // Runs after whatever was tapped meanwhile.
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
