import { reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { sinceWhen } from '@/common/user/sinceWhen'
import { introduce } from '@/features/chat/introduction'
import { openChat } from '@/features/chat/openChat'
import { TeacherCard, withTitles } from '@/features/listeners/card'
import { showModal, showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { Article, ArticleRow, kindOf, kinds, RecommendedListener } from './article'

/** One article: what it says, and who could talk with its reader. */
export function useArticle() {
  const { query, title } = usePage<'pages/module_home/content'>()
  const { id } = query
  const pageType = kindOf(query.pageType)
  const kind = kinds[pageType]
  const info = ref<Article>()
  const related = shallowRef<ArticleRow[]>([])
  const recommended = shallowRef<RecommendedListener>()
  /**
   * The service is still choosing a listener to show: their place is kept, so that the text does not move under its
   * reader.
   */
  const isChoosing = ref(pageType === 'article')
  const listeners = shallowRef<TeacherCard[]>([])

  const { state, load } = usePageLoad(async () => {
    const reply = await kind.readDetail({ id }, Article)
    if (!reply?.data) return false
    info.value = reply.data
    title.value = `${info.value.title} - Velqa`
    countRead()
    loadRelated(info.value.cid)
    if (pageType === 'article') {
      loadRecommended()
      loadListeners()
    }
    return true
  })

  let isCounted = false
  /** A log-in loads the article again; that is not counted as another reading. */
  async function countRead() {
    if (isCounted) return
    isCounted = true
    const reply = await kind.countRead({ id }, { sum: 'value' })
    if (info.value && Number(reply?.data?.sum)) info.value.reading = reply?.data?.sum
  }

  async function loadRelated(cid?: number) {
    const reply = await kind.readRelated({ cid, id }, [ArticleRow])
    related.value = reply?.data ?? []
  }

  async function loadRecommended() {
    const reply = await api.POSTRECOMMENDTEACHER(sinceWhen(), RecommendedListener)
    recommended.value = reply?.data ?? recommended.value
    isChoosing.value = false
  }

  async function loadListeners() {
    const reply = await api.POSTMORETEACHER(sinceWhen(), [TeacherCard])
    listeners.value = reply?.data?.map(withTitles) ?? []
  }

  const [collect, isCollecting] = useOneAtATime(async () => {
    if (!(await $user.loginModal()) || !info.value) return
    const { title: name, falg: isCollected } = info.value
    const question = { title: '温馨提示', content: `确定要取消收藏${name}`, cancelText: ' 再想想' }
    if (isCollected && !(await showModal(question))) return
    const type = isCollected ? 2 : 1
    const reply = await kind.collect({ id, type, status: type })
    if (!hasSucceeded(reply) || !info.value) return
    if (reply.msg) showToast(reply.msg, { icon: 'success' })
    info.value.falg = !isCollected
  })

  return reactive({
    state,
    load,
    pageType,
    info,
    related,
    recommended,
    isChoosing,
    listeners,
    collect,
    isCollecting,

    async talk({ id: listenerId, nickname, headimg }: RecommendedListener) {
      introduce(listenerId, nickname, headimg)
      if (await $user.loginModal()) await openChat(listenerId)
    },

    openRelated(row: ArticleRow) {
      if (row.id) pages.replace('pages/module_home/content', { id: row.id, pageType })
    },
  })
}
