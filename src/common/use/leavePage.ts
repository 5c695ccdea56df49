import { pages } from '@/platform/pages/stack'

/** Goes back, or home when there is no page beneath. */
export const leavePage = (count = 1) =>
  pages.stack.length > 1 ? pages.back(count) : pages.switchTab('pages/home/home')
