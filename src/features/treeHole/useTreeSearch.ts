import { reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { usePagedList } from '@/common/use/usePagedList'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { sinceWhen } from '@/common/user/sinceWhen'
import { showToast } from '@/platform/messages'
import { onLoad } from '@/platform/pages/page'
import { type HelpPost, keyOf, type PostedListener, readEntries } from './post'
import { useLikes } from './useLikes'

/** Finds posts by a text. The service remembers what a person has searched for. */
export function useTreeSearch() {
  const { listen } = usePageScope()
  const text = ref('')
  const history = shallowRef<string[]>([])
  /** From the first search on its results stand in place of the history. */
  const hasSearched = ref(false)
  const { liked, like } = useLikes()

  const list = usePagedList({
    firstPage: 0,
    key: (entry: HelpPost | PostedListener) => keyOf(entry),
    filter: () => ({ conten: text.value }),
    async load(page, { conten }) {
      const reply = await api.GETMINDLIST({ conten, type: 'search', page, ...sinceWhen() }, ['raw'])
      // The page's length is the service's own: only an empty one is the last.
      return reply?.data && { list: readEntries(reply.data), hasMore: reply.data.length > 0 }
    },
  })

  onLoad(async () => {
    if (!$user.getToken()) return
    const reply = await api.POSTMINDSEARCHLISHI({}, { list: [{ conten: 'text!' }] })
    history.value = reply?.data?.list?.map(({ conten }) => conten) ?? []
  })
  listen('helpPostChanged', ({ help_id, change }) => change === 'removed' && list.remove(help_id))

  function search(word = text.value) {
    text.value = word
    if (!word) {
      // What was found for an earlier word answers nothing that stands here now.
      hasSearched.value = false
      return showToast('请输入搜索关键字')
    }
    if ($user.getToken()) api.POSTMINDSEARCHADD({ uid: $user.userinfo.id, conten: word })
    hasSearched.value = true
    list.clear()
  }

  async function forget() {
    if (hasSucceeded(await api.POSTMINDSEARCHDEL({ uid: $user.userinfo.id }))) history.value = []
  }

  return reactive({ text, history, hasSearched, list, liked, like, search, forget })
}
