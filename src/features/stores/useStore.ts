import { computed, reactive, shallowRef } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { setBaseImage } from '@/common/tools/addresses'
import { usePagedList } from '@/common/use/usePagedList'
import { usePageLoad } from '@/common/use/usePageLoad'
import { loadViewer } from '@/common/use/viewer'
import { sinceWhen } from '@/common/user/sinceWhen'
import { TeacherCard, withTitles } from '@/features/listeners/card'
import { onShow, usePage } from '@/platform/pages/page'

const Details = shape({
  shop: {
    id: 'id',
    name: 'text',
    logo: 'text?',
    /** Markup. */
    introduction: 'kept?',
    business_time: 'text?',
    address: 'text?',
    /** Pictures, joined by commas. */
    background: 'text?',
    qualifications: 'text?',
  },
  members_list: { list: [{ id: 'id', uid: 'id', headimg: 'text?', position_name: 'text?' }] },
})
export type StoreDetails = Shaped<typeof Details>

/** They come in a single request, and are shown by and by. */
const MOST_LISTENERS = 1000
const PORTION = 5

/** One store: what it tells of itself, and all who listen there. */
export function useStore() {
  const { id: shop_id = '' } = usePage<'pages/module_home/store/details'>().query
  const details = shallowRef<StoreDetails>({})

  const { state, load } = usePageLoad(async () => {
    if (!shop_id) return true
    const reply = await api.POSTSHOPDETAIL({ id: shop_id }, Details)
    if (!reply?.data?.shop) return false
    details.value = reply.data
    if (listeners.state === 'idle') listeners.refresh()
    return true
  })

  let all: TeacherCard[] = []
  const listeners = usePagedList<TeacherCard>({
    key: ({ id }) => id,
    async load(page) {
      if (page === 1) {
        const fields = { shop_id, page: 1, limit: MOST_LISTENERS, ...sinceWhen() }
        const reply = await api.POSTSHOPTEACHERLIST(fields, [TeacherCard])
        if (!reply?.data) return
        all = reply.data.map(withTitles)
      }
      // Drawn in a task of their own, so that scrolling does not stutter.
      else await new Promise((done) => setTimeout(done))
      return { list: all.slice((page - 1) * PORTION, page * PORTION), hasMore: page * PORTION < all.length }
    },
  })

  // Chats open differently for listeners and users.
  onShow(loadViewer)

  return reactive({
    state,
    load,
    listeners,
    shop: computed(() => details.value.shop),
    members: computed(() => details.value.members_list?.list ?? []),
    background: computed(() => picturesOf(details.value.shop?.background)),
    qualifications: computed(() => picturesOf(details.value.shop?.qualifications)),
  })
}

const picturesOf = (paths = '') => paths.split(',').filter(Boolean).map(setBaseImage)
