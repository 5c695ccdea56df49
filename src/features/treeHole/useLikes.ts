import { reactive } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { $user } from '@/common/user'
import type { HelpPost } from './post'

/** Likes for posts. What a person has liked looks so on every page that shares this. */
export function useLikes() {
  const liked = reactive(new Set<number>())

  return {
    liked,

    async like(post: HelpPost) {
      if (!(await $user.loginModal())) return
      if (!hasSucceeded(await api.POSTMINDLIKE({ help_id: post.help_id, type: 2 }))) return
      post.point_num++
      liked.add(post.help_id)
    },
  }
}
