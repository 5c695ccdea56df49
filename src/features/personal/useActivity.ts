import { api } from '@/common/api'
import { Answer, Post } from './record'
import { useSection } from './useSection'

const NEWEST_POSTS = { page: 1, limit: 5 }

/** The latest of what somebody has told everybody. */
export const usePosts = (id: number) =>
  useSection(async () => {
    const reply = await api.POSTDYNAMICLIST({ id, ...NEWEST_POSTS }, [Post])
    // These posts stand on their author's page: a tap on the author would open it once more.
    return reply ? reply.data?.map((post) => ({ ...post, chatShow: false })) : undefined
  })

/** What they have answered others. */
export const useAnswers = (id: number) =>
  useSection(async () => {
    const reply = await api.POSTANSWERLIST({ id }, [Answer])
    return reply ? reply.data : undefined
  })
