import { pages } from '@/platform/pages/stack'

/** Whoever has come straight here has nothing to go back to. */
export const leavePage = (count = 1) =>
  pages.stack.length > 1 ? pages.back(count) : pages.switchTab('pages/home/home')
