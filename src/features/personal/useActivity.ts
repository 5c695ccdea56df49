import { api } from '@/common/api'
import { Answer, Post } from './record'
import { useSection } from './useSection'

const NEWEST_POSTS = { page: 1, limit: 5 }

/** The latest of what somebody has told everybody. */
export const usePosts = (id: number) =>
  useSection(async () => {
    const reply = await api.POSTDYNAMICLIST({ id, ...NEWEST_POSTS }, [Post])
    // Whoever taps the author is on the author's page already.
    return reply ? reply.data?.map((post) => ({ ...post, chatShow: false })) : undefined
  })

/** What they have answered others. */
export const useAnswers = (id: number) =>
  useSection(async () => {
    const reply = await api.POSTANSWERLIST({ id }, [Answer])
    return reply ? reply.data : undefined
  })
