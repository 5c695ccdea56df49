import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { useForm } from '@/common/use/useForm'
import { onBack, usePage } from '@/platform/pages/page'
import { blank, type Fields, type Material, toFields } from './material'
import { listChecks, type NumberName } from './rules'

interface Options {
  /** Under which the phone keeps what is written. */
  draft: string
  /** The title of the page, by the kind of packages. */
  titles: Record<string, string | undefined>
  /** What has been written before, unless the package is new. */
  read(id: string): Promise<Material | undefined>
  /** Without an id the package is new. */
  send(fields: Fields, id?: string): Promise<Answer>
  onTaken(): unknown
}

/** All that a listener says about a package of their own. */
export function usePackageForm({ draft, titles, read, send, onTaken }: Options) {
  const page = usePage()
  const { type = '', cate } = page.query
  const id = Number(page.query.id) > 0 ? page.query.id : undefined
  page.title.value = id ? (titles[type] ?? '') : '添加主题套餐'

  const hasCategory = cate === 'call'
  /** Those of the service: nobody brings a picture of their own. */
  const covers = shallowRef<string[]>([])
  const categories = shallowRef<{ id: number; title: string }[]>([])
  const material = shallowRef<Material>()

  const form = useForm({
    fields: { ...blank },
    draft: `${draft}_${id ?? 'new'}`,
    async read() {
      const [own, pictures, groups] = await Promise.all([
        id && read(id),
        api.POSTLISTENERSETUPIMGLIST({}, [{ url: 'text!' }]),
        hasCategory
          ? api.POSTGROWTHPLANCATELIST({ type: type === 'taocan' ? 1 : 2 }, [{ id: 'id', title: 'text' }])
          : undefined,
      ])
      if ((id && !own) || !pictures || (hasCategory && !groups)) return
      covers.value = pictures.data?.map(({ url }) => url) ?? []
      categories.value = groups?.data || []
      material.value = own || undefined
      return own ? toFields(own) : { logo: covers.value[0] ?? '' }
    },
    checks: (fields) => listChecks(fields, { hasCategory, hasCovers: covers.value.length > 0 }),
    send: (fields) => send(fields, id),
    onTaken,
  })
  const { fields } = form

  /** The one before it may be gone; then the first one comes. */
  function changeCover() {
    const next = covers.value.indexOf(fields.logo) + 1
    fields.logo = covers.value[next % covers.value.length] ?? fields.logo
  }

  const category = computed(() => {
    const known = material.value
    const chosen = categories.value.find((one) => one.id === Number(fields.sort_id || Number.NaN))
    return chosen?.title ?? (fields.sort_id === known?.sort_id ? known?.s_title : '')
  })

  const isChoosing = ref(false)
  /** The number whose dialog is open. */
  const asked = ref<NumberName>()
  onBack(() => {
    const isOpen = isChoosing.value || asked.value !== undefined
    isChoosing.value = false
    asked.value = undefined
    return isOpen
  })

  return reactive({
    ...{ id, form, material, hasCategory, categories, category, changeCover, isChoosing, asked },
  })
}

export type PackageForm = ReturnType<typeof usePackageForm>
