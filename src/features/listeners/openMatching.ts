import { $user } from '@/common/user'
import { pages } from '@/platform/pages/stack'

/** To the form on which one asks for a talk at once. */
export async function openMatching() {
  if (await $user.loginModal()) pages.push('pages/module_home/matching/releaseOrder')
}
