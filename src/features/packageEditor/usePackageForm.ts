import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { useApplyOnce } from '@/common/use/useApplyOnce'
import { useForm } from '@/common/use/useForm'
import { readDesigned } from '@/features/prices/packages/designedPackage'
import { onBack, usePage } from '@/platform/pages/page'
import { blank, type Fields, type Material, toFields, toMaterial } from './material'
import { listChecks, type NumberName } from './rules'

interface Options {
  /** Under which the phone keeps what is written. */
  draft: string
  /** The title of the page, by the kind of packages. */
  titles: Record<string, string | undefined>
  /** What has been written before. */
  read(id: string): Promise<Material | undefined>
  /** `data` is what stands there now, as JSON text. */
  save(changed: { id: string; goods_id?: number; data: string }): Promise<Answer>
  onTaken(): unknown
}

/** All that a listener says about a package of their own, new or known. */
export function usePackageForm({ draft, titles, read, save, onTaken }: Options) {
  const page = usePage<'pages/module_my/server_edit' | 'pages/module_my/server_history_edit'>()
  const { type = '', cate } = page.query
  const id = Number(page.query.id) > 0 ? page.query.id : undefined
  page.title.value = id ? (titles[type] ?? '') : '添加主题套餐'

  const hasCategory = cate === 'call'
  /** Pictures from the service: listeners cannot use their own. */
  const covers = shallowRef<string[]>([])
  const categories = shallowRef<{ id: number; title: string }[]>([])
  const material = shallowRef<Material>()

  // When no answer comes, the list tells whether the package has arrived: it must not be there twice.
  const { apply } = useApplyOnce<Fields>({
    name: 'package',
    count: async () => (await readDesigned())?.length,
    send: (fields) => api.POSTPERFECTPACKAGEADD(toMaterial(fields)),
  })

  const form = useForm({
    fields: { ...blank },
    draft: `${draft}_${id ?? 'new'}`,
    async read() {
      const [own, pictures, groups] = await Promise.all([
        id ? read(id) : undefined,
        api.POSTLISTENERSETUPIMGLIST({}, [{ url: 'text!' }]),
        hasCategory
          ? api.POSTGROWTHPLANCATELIST({ type: type === 'taocan' ? 1 : 2 }, [{ id: 'id', title: 'text' }])
          : undefined,
      ])
      if ((id && !own) || !pictures?.data || (hasCategory && !groups?.data)) return
      covers.value = pictures.data.map(({ url }) => url)
      categories.value = groups?.data ?? []
      material.value = own
      return own ? toFields(own) : { logo: covers.value[0] ?? '' }
    },
    checks: (fields) => listChecks(fields, { hasCategory, hasCovers: covers.value.length > 0 }),
    send: (fields) =>
      id ? save({ id, goods_id: material.value?.goods_id, data: JSON.stringify(toMaterial(fields)) }) : apply(fields),
    onTaken,
  })
  const { fields } = form

  /** The service may no longer offer the present cover: then the first one follows. */
  function changeCover() {
    const next = covers.value.indexOf(fields.logo) + 1
    fields.logo = covers.value[next % covers.value.length] ?? fields.logo
  }

  const category = computed(() => {
    const chosen = categories.value.find((one) => String(one.id) === String(fields.sort_id))
    const known = material.value
    return chosen?.title ?? (fields.sort_id === (known?.sort_id ?? '') ? known?.s_title : '')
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
