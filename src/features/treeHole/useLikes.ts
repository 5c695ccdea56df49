import { reactive } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import type { HelpPost } from './post'

/** Likes for posts. What a person has liked looks so on every page that shares this. */
export function useLikes() {
  const liked = reactive(new Set<number>())
  const running = new Set<number>()
  // The next person on this phone must not see what this one has liked.
  usePageScope().listen('tuichuToken', () => liked.clear())

  return {
    liked,

    async like(post: HelpPost) {
      const { help_id } = post
      if (running.has(help_id) || !(await $user.loginModal())) return
      running.add(help_id)
      const reply = await api.POSTMINDLIKE({ help_id, type: 2 }).finally(() => running.delete(help_id))
      if (!hasSucceeded(reply)) return
      post.point_num++
      liked.add(help_id)
    },
  }
}
