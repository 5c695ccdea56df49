import { api } from '@/common/api'
import { askEarly } from '@/common/api/early'
import { inShape, toReply } from '@/common/api/reply'
import { sinceWhen } from '@/common/user/sinceWhen'

export const Categories = [{ id: 'id', title: 'text' }] as const

/** What one page of posts is asked for. */
export const postFields = (id: number, page: number) => ({
  id,
  page,
  type: 'tab',
  ...sinceWhen(),
})

/** For a start that leads to the tree hole: its categories, and the posts of the first one. */
export async function askForPosts() {
  const answer = await askEarly(api.GETMINDCATELIST, {})
  const reply = inShape(toReply(answer?.body) ?? null, Categories)
  const first = reply?.data?.[0]
  if (first) await askEarly(api.GETMINDLIST, postFields(first.id, 0))
}
