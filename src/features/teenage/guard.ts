import { api } from '@/common/api'
import { session } from '@/common/user/state'
import { showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'

const AGAIN_MS = 3000
/** After somebody has tapped their way past the page that was opening. */
const TAPPED_MS = 200

/** The session whose mode is being asked about. */
let asking = ''

/**
 * In teenage mode only the sounds are open. A tab asks at each show, and no quick tap or lost answer leads around it: the
 * question outlives the page, is repeated until it has been heard, and leads away from wherever the person is by then.
 */
export async function guardTeenagers() {
  const { token } = session
  if (!token || asking === token) return
  asking = token
  const isOn = await readMode(token)
  if (asking === token) asking = ''
  if (isOn) await openSounds(token)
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
  for (let ms = AGAIN_MS; session.token === token; ms *= 2) {
    const reply = await api.POSTUSERTEENGETSTATUS({}, { status: 'flag' })
    if (reply !== null) return reply?.data?.status
    await new Promise((done) => setTimeout(done, ms))
  }
}
