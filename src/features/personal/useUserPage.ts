import { computed, reactive, shallowRef } from 'vue'
import { api } from '@/common/api'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { introduce } from '@/features/chat/introduction'
import { Layer, openChat } from '@/features/chat/openChat'
import { type Relation, useRelation } from '@/features/relations/useRelation'
import { openReport } from '@/features/reports/openReport'
import { User } from './record'
import { usePosts } from './useActivity'
import { useSection } from './useSection'
import { useVisit } from './useVisit'

/** The short page of a user, who looks for help. */
export function useUserPage() {
  const { id, isOwn, isSuspended, readViewer } = useVisit(() => $user.userinfo.id)
  const person = shallowRef<User>()
  const posts = usePosts(id)

  /** Unknown until the service has told whether the viewer follows them. */
  const relation = useSection<Relation>(async () => {
    if (!$user.getToken() || isOwn.value) return {}
    const reply = await api.POSTISFOLLOWL({ fid: id, uid: $user.userinfo.id }, { status: 'flag' })
    // Where there is no bond yet the service may refuse to tell of one.
    return reply === null ? undefined : { is_follow: reply.data?.status ?? false }
  })
  const { toggleFollow } = useRelation(
    () => ({ id }),
    () => relation.content ?? {},
  )

  const { state, load } = usePageLoad(async () => {
    if (!id) return false
    for (const read of [relation.load, readViewer, posts.load]) read()
    const reply = await api.POSTQSZPERSON({ id }, User)
    person.value = reply?.data ?? person.value
    return Boolean(reply?.data)
  })

  return reactive({
    ...{ id, state, load, person, posts, isOwn, toggleFollow },
    /** Nothing where nobody can follow them. */
    follows: computed(() => (isOwn.value || !$user.getToken() ? undefined : relation.content?.is_follow)),
    canTalk: computed(() => !isSuspended.value && Boolean(person.value?.verify?.isVerify)),

    talk() {
      introduce(id, person.value?.nickname, person.value?.headimg)
      return openChat(id, { layer: Layer.Text })
    },
    report: () => openReport('user', { uid: id }),
  })
}
