import { network } from '@/platform/device/network'
import { usePage } from '@/platform/pages/page'
import { usePageScope } from './usePageScope'

/** The phone is connected again while the person looks at this page. Whoever comes back to it later has its show. */
export function onReconnect(act: () => unknown) {
  const { visible } = usePage()
  usePageScope().own(network.onChange(() => network.isConnected && visible.value && act()))
}
