import { reactive, shallowRef } from 'vue'
import { api } from '@/common/api'
import { usePageLoad } from '@/common/use/usePageLoad'
import type { DesignedPackage } from '@/features/prices/designedPackage'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { readPackages } from './readPackages'

/** All versions of a package that its listener has handed in, and what became of each. */
export function usePackageHistory() {
  const { id: goods_id } = usePage().query
  const versions = shallowRef<DesignedPackage[]>([])

  const { state, load } = usePageLoad(
    async () => {
      const read = goods_id ? readPackages(await api.POSTSETUPHISTORICALREVIEWLIST({ goods_id })) : []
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
