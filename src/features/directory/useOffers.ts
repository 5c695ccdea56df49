import { shallowRef } from 'vue'
import { InitialRequest } from '@/common/api/abortable'
import { $user } from '@/common/user'
import type { Advert } from '@/features/web/links'

export interface ThemePackage {
  id: number
  logo: string
  title: string
  price: number | string
  /** Minutes. */
  time: number | string
  type_text: string
}

/** The strips above the cards. Each is unknown until the service has answered: its place is kept free. */
export function useOffers(kind: 'packages' | 'adverts', regTime?: () => object) {
  const reviews = shallowRef<{ content: string }[]>()
  const packages = shallowRef<ThemePackage[]>()
  const adverts = shallowRef<Advert[]>()
  const offers = kind === 'packages' ? packages : adverts

  async function getreviewBroadcast() {
    const data = await read<{ open: boolean | number; list?: { content: string }[] }>('order/Evaluate/reviewBroadcast')
    if (data) reviews.value = (data.open && data.list) || []
    else reviews.value ??= []
  }

  async function getThemePackageList() {
    const data = await read<ThemePackage[]>('teacher/Package/getThemePackageListV2', regTime?.())
    packages.value = data ?? packages.value ?? []
  }

  async function getAdvertise() {
    const { message_type, versions } = $user
    const query = { type: 20, client_type: message_type, app_version: versions, ...regTime?.() }
    const data = await read<Advert[]>('slide/Slide/getAdvertise', query)
    adverts.value = data ?? adverts.value ?? []
  }

  return {
    reviews,
    packages,
    adverts,

    load: () => Promise.all([getreviewBroadcast(), kind === 'packages' ? getThemePackageList() : getAdvertise()]),

    /** They will not come this time: their places close. */
    giveUp() {
      reviews.value ??= []
      offers.value ??= []
    },

    /** Listeners see none. */
    clear() {
      reviews.value = []
      offers.value = []
    },

    /** Somebody has the package before their eyes. */
    addchangePackage(index: number) {
      const id = packages.value?.[index]?.id
      if (id) read('teacher/Goods/setthemePackageView', { id })
    },
  }
}

/** A strip that does not come is simply not there, or stays as it was. */
async function read<Data>(path: string, fields = {}) {
  const reply = await InitialRequest<Data>(`/api/v1/${path}`, fields)
  return reply && reply.code === 1 ? reply.data : undefined
}
