import { usePage } from '@/platform/pages/page'

/** The order that the page was opened for, with its buyer and its listener. What is missing is not sent either. */
export function readParties() {
  const { uid, fid, order_id = '' } = usePage<'pages/module_my/order_evaluate'>().query
  return { ...(uid && { uid }), ...(fid && { fid }), order_id }
}
