import { shallowRef } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import type { Since } from '@/common/api/fields'
import type { Answer } from '@/common/api/reply'
import { type Shaped, shape } from '@/common/api/shape'
import { $user } from '@/common/user'
import { Advert } from '@/features/web/links'

const ThemePackage = shape({
  id: 'id',
  logo: 'text',
  title: 'text',
  price: 'value',
  /** Minutes. */
  time: 'value',
  type_text: 'text',
})
export type ThemePackage = Shaped<typeof ThemePackage>

/**
 * The strips above the listeners' cards: reviews, packages, adverts. Undefined until the service answers; their place
 * is kept.
 */
export function useDirectoryOffers(kind?: 'packages' | 'adverts', regTime?: () => Partial<Since>) {
  const reviews = shallowRef<{ content: string }[]>()
  const packages = shallowRef<ThemePackage[]>()
  const adverts = shallowRef<Advert[]>()
  const offers = kind === 'packages' ? packages : adverts

  async function readReviews() {
    const data = dataOf(await InitialRequest(api.GETRECIEWBROADCAST, {}, { open: 'flag', list: [{ content: 'text' }] }))
    if (data) reviews.value = (data.open && data.list) || []
    else reviews.value ??= []
  }

  async function getThemePackageList() {
    const data = dataOf(await InitialRequest(api.POSTGETTHEMEPACKAGELIST, regTime?.() ?? {}, [ThemePackage]))
    packages.value = data ?? packages.value ?? []
  }

  async function readAdverts() {
    const { message_type, versions } = $user
    const query = { type: 20, client_type: message_type, app_version: versions, ...regTime?.() }
    const data = dataOf(await InitialRequest(api.listAdverts, query, [Advert]))
    adverts.value = data ?? adverts.value ?? []
  }

  return {
    isOffered: Boolean(kind),
    reviews,
    packages,
    adverts,

    load: () => kind && Promise.all([readReviews(), kind === 'packages' ? getThemePackageList() : readAdverts()]),

    /** The offers will not be read this time: the places kept for them close. */
    giveUp() {
      reviews.value ??= []
      offers.value ??= []
    },

    /** Listeners are shown no offers. */
    clear() {
      reviews.value = []
      offers.value = []
    },

    /** The person sees this package: the service counts it. */
    countPackageView(index: number) {
      const id = packages.value?.[index]?.id
      if (id) api.countPackageView({ id })
    },
  }
}

/** A strip that does not come is simply not there, or stays as it was. */
const dataOf = <Data>(reply: Answer<Data>) => (reply && reply.code === 1 ? reply.data : undefined)
