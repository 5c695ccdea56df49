import { network } from '@/platform/device/network'
import { usePage } from '@/platform/pages/page'
import { usePageScope } from './usePageScope'

/** Runs when the phone is connected again while the person looks at this page; later they get a new show anyway. */
export function onReconnect(act: () => unknown) {
  const { visible } = usePage()
  usePageScope().own(network.onChange(() => network.isConnected && visible.value && act()))
}
