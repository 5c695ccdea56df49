import { $user } from '@/common/user'
import { showActions } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'

/** What can be reported: the service's number for it, and what a menu calls it. */
export const scenes = {
  user: { id: 1, menu: '举报用户' },
  answer: { id: 2, menu: '举报回答' },
  examEvaluation: { id: 6, menu: '举报评价' },
  orderEvaluation: { id: 7, menu: '举报评价' },
  listener: { id: 8, menu: '举报用户' },
  conversation: { id: 10, menu: '举报' },
  post: { id: 11, menu: '举报帖子' },
} as const

type Scene = keyof typeof scenes

type Reported<S extends Scene> = {
  /** Whose it is. */
  uid: number | string
  /** Whoever reports something anonymous does not learn who wrote it. */
  isAnonymous?: boolean
} & (S extends 'user' | 'listener'
  ? unknown
  : { /** Its id; of a conversation the `mark_id`. */ content: number | string })

/** The one way to the report form. False when it did not open: the person is at the log-in page. */
export async function openReport<S extends Scene>(scene: S, reported: Reported<S>) {
  if (!(await $user.loginModal())) return false
  const { uid, isAnonymous, content = '' } = reported as Reported<'post'>
  const query = { id: uid, scene_id: scenes[scene].id, content_id: content, ...(isAnonymous && { anonymous: 1 }) }
  return pages.push('pages/module_my/reportingCenter/repordetails', query)
}

/** Offers to report what has been pressed on a page. */
export async function reporMenu<S extends Scene>(scene: S, reported: Reported<S>) {
  if ((await showActions([scenes[scene].menu])) === 0) await openReport(scene, reported)
}
