import type { PagePath } from './common/routes'
import { askForListeners } from './features/directory/form'
import { askForConsultants } from './features/home/consultants'
import { askForListener } from './features/personal/askForListener'
import { askForPosts } from './features/treeHole/firstPosts'
import { parseAddress } from './platform/pages/address'

const questions: Partial<Record<PagePath, (query: Record<string, string>) => Promise<unknown> | undefined>> = {
  'pages/home/home': askForConsultants,
  'pages/mind/mind': askForPosts,
  'pages/module_my/personal': askForListener,
  'pages/utterance/utterance': askForListeners,
}

/** Asks for what the page at this address will show, while its files are still on their way. Ends with the answers. */
export function askForFirstPage(address: string) {
  const { path, query } = parseAddress(address || '/pages/home/home')
  return questions[path as PagePath]?.(query)
}
