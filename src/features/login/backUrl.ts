import { type PageEntry, pages } from '@/platform/pages/stack'

/** Back to where the log-in was asked for. */
export function backUrl() {
  const below = pages.stack.at(-2)
  return below && !belongsToLogin(below) ? pages.back() : pages.switchTab('pages/home/home')
}

/** Pages that are skipped on the way back, as a signed-in person has no use for them. */
const belongsToLogin = ({ path, query }: PageEntry) =>
  path.startsWith('pages/login/') || (path === 'pages/module_my/set_phone' && query.type === 'login')
