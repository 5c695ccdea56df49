import { reactive, shallowRef } from 'vue'
import { usePageLoad } from '@/common/use/usePageLoad'
import { type DesignedPackage, readVersions } from '@/features/prices/packages/designedPackage'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'

/** All versions of a package that its listener has handed in, and what became of each. */
export function usePackageHistory() {
  const { id: goods_id } = usePage<'pages/module_my/server_edit_list'>().query
  const versions = shallowRef<DesignedPackage[]>([])

  const { state, load } = usePageLoad(
    async () => {
      const read = goods_id ? await readVersions(goods_id) : []
      versions.value = read ?? versions.value
      return read
    },
    { needsLogin: true },
  )

  return reactive({
    ...{ state, load, versions },
    async edit({ id = 0, is_define }: DesignedPackage) {
      if (is_define === 0) return
      await pages.push('pages/module_my/server_history_edit', { type: 'taocan', id, cate: 'call', subType: 2 })
    },
  })
}
