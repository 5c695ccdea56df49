import { isPublic } from '@/common/api/outcome'
import { isTab } from '@/common/routes'
import { pages } from '@/platform/pages/stack'

/** The pages that were open when a session ended by itself. */
let left = { owner: 0, ids: [] as number[] }

export function leavePages(owner: number) {
  left = { owner, ids: pages.stack.map(({ id }) => id) }
}

/** After a log-in: if the same person is back, their pages are still open beneath. For anybody else they close. */
export function claimPages(person: number) {
  const { owner, ids } = left
  const isTheirs = ({ id, path }: (typeof pages.stack)[number]) => ids.includes(id) && !isTab(path) && !isPublic(path)
  if (owner !== person && pages.stack.some(isTheirs)) pages.relaunch('pages/home/home')
  left = { owner: 0, ids: [] }
}
