import { reactive } from 'vue'
import { api } from '@/common/api'
import { sentLength } from '@/common/api/shape'
import { tellFailure } from '@/common/api/success'
import { leavePage } from '@/common/use/leavePage'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePagedList } from '@/common/use/usePagedList'
import { $user } from '@/common/user'
import { openChat } from '@/features/chat/openChat'
import { leadsSomewhere, openWebUrl } from '@/features/web/links'
import { onShow, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { kindNames, Notice, type NoticeKind } from './notice'
import { type Target, targetOf } from './target'
import { useAnswers } from './useAnswers'

const PAGE_LENGTH = 20

const requests = {
  system: api.POSTSYSTEMLIST,
  order: api.POSTORDERNOTICELIST,
  helpMsg: api.POSTINTERACTLIST,
}

/** All notices of a kind, newest first. */
export function useNotices() {
  const page = usePage<'pages/module_home/notice'>()
  const { query } = page
  const kind = Object.hasOwn(kindNames, query.type ?? '') ? (query.type as NoticeKind) : undefined

  async function load(page: number) {
    if (!kind) return { list: [], hasMore: false }
    const reply = await requests[kind]({ page, limit: PAGE_LENGTH }, { list: [Notice], count: 'count' })
    const { list, count = 0 } = reply?.data ?? {}
    return list && { list, hasMore: (page - 1) * PAGE_LENGTH + sentLength(list) < count }
  }
  const list = usePagedList<Notice>({ key: ({ id }) => id, load })
  // The person may have answered a notice on the page that it led to.
  onShow(() => $user.token && (list.state === 'ready' || list.state === 'end') && list.update())

  /** How a notice stands at the service now; nothing when that cannot be read. */
  async function readAgain(id: number) {
    for (let page = 1; ; page++) {
      const answer = await load(page)
      const notice = answer?.list.find((one) => one.id === id)
      if (notice || !answer?.hasMore) return notice
    }
  }

  const [open] = useOneAtATime(async (notice: Notice) => {
    const target = targetOf(notice, $user.userinfo.id)
    if (!target || !isThere(target)) return
    if (notice.title.includes('套餐提醒开通通知')) {
      const reply = await api.POSTGETSERVICESTATUS()
      if (!reply) return tellFailure(reply)
      if (!page.isTop()) return
    }
    await follow(notice, target)
  })

  return reactive({
    title: `${kind ? kindNames[kind] : ''}通知`,
    list,
    answers: useAnswers(list, readAgain),
    open,
    /** Whether a tap leads anywhere. */
    canOpen(notice: Notice) {
      const target = targetOf(notice, $user.userinfo.id)
      return target !== undefined && isThere(target)
    },
  })
}

const isThere = (target: Target) => !('link' in target) || leadsSomewhere(target.link)

function follow({ id }: Notice, target: Target): unknown {
  if ('partner' in target) return openChat(target.partner)
  if ('chat' in target) return pages.push('pages/module_utterance/chat', { param: target.chat })
  if ('isBack' in target) return leavePage()
  if (target.isArticle) api.POSTREADCONTENTS({ id })
  return openWebUrl(target.link)
}
