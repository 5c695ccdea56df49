import { pages } from '@/platform/pages/stack'

/** Whoever has come straight here has nothing to go back to. */
export const leavePage = () => (pages.stack.length > 1 ? pages.back() : pages.switchTab('pages/home/home'))
