import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded } from '@/common/api/success'
import { isTab } from '@/common/routes'
import { openUrl } from '@/common/tools/navigation'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'

/** The path of a page may hold a web address, too: in its query. */
const isOfWeb = (link: string) => /^\s*http/.test(link)

/** Opens a link that the service sends: a web address, or the short path of a tab or page. */
export function openWebUrl(link?: string | null) {
  if (!link) return
  if (isOfWeb(link)) pages.push('pages/home/webview', { src: link })
  else openUrl(link, '', isTab(`pages/${link.split('?')[0]}`) ? 'switchTab' : 'navigateTo')
}

/** False for a page that is not there yet: nothing offers to open it. */
export const leadsSomewhere = (link: string) => isOfWeb(link) || pages.isBuilt(`/pages/${link}`)

export const Advert = shape({ id: 'id?', image: 'text!', url_xcx: 'text?', show_type: 'number' })
export type Advert = Shaped<typeof Advert>

/** Refused adverts are none. As long as nothing was heard, what was known stays, and their place is kept. */
export const shownAdverts = <Banner>(reply: Answer<Banner[]>, known?: Banner[]) =>
  reply === null ? known : reply?.data || known || []

/** An advert that gives a coupon for a first talk; every other one is a link. */
const COUPON = 4

const READING_MS = 1000

/** What a tap on an advert does. */
export function useAdvert() {
  const page = usePage()
  const { timeout } = usePageScope()

  const [openAdvert] = useOneAtATime(async (advert?: Advert) => {
    if (!advert) return
    $user.addSlideClickCount(advert.id)
    if (advert.show_type !== COUPON || !advert.id) return openWebUrl(advert.url_xcx)
    if (!(await $user.loginModal())) return

    if (!hasSucceeded(await api.takeTrialCoupon({ ids: advert.id, op: 1, gift_method: '5' }))) return
    showToast('领取成功')
    await new Promise<void>((done) => timeout(done, READING_MS))
    await page.push('pages/module_home/matching/releaseOrder')
  })
  return openAdvert
}
