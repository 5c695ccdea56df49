/*
 * Replaces the browser side of ports with the phone's, each through a loader whose import waits
 * for a call to that port. Which ones are replaced depends on `app.platform` and `shellSettings`,
 * so `prepareShell` fills both before it calls this. It also changes shared state: `paymentApps`
 * is cut down to what can be used here, and `wechatId` may be emptied, which `hasWechat` reads
 * later.
 */
import { app } from '@/platform/app'
import { album } from '@/platform/device/album'
import { installer } from '@/platform/device/installer'
import { permissions } from '@/platform/device/permissions'
import { screen } from '@/platform/device/screen'
import { share } from '@/platform/device/share'
import { plugIn } from '@/platform/port'
import { applePurchases } from '@/platform/vendors/applePurchases'
import { appPayment, paymentApps } from '@/platform/vendors/appPayment'
import { keepAlive } from '@/platform/vendors/keepAlive'
import { login } from '@/platform/vendors/login'
import { push } from '@/platform/vendors/push'
import { shellSettings } from './settings'

/** Puts the phone's own services behind the ports. What stays unplugged is not there on phones either. */
export function plugInShell() {
  plugIn(permissions, async () => (await import('@/platform/device/permissions/shell')).permissions)
  plugIn(album, async () => (await import('@/platform/device/album/shell')).album)
  plugIn(screen, async () => (await import('@/platform/device/screen/shell')).screen)
  plugIn(share, async () => (await import('@/platform/device/share/shell')).share)
  plugIn(login, async () => (await import('@/platform/vendors/login/shell')).login)

  // The set starts with both providers. Emptied first, it ends up with 'wxpay' or with nothing;
  // 'alipay' does not come back.
  paymentApps.clear()
  // On iPhones WeChat takes no app without an address to come back to.
  if (app.platform === 'ios' && !shellSettings.wechatLink) shellSettings.wechatId = ''
  // An iPhone with an id but no link has had its id emptied above, so it takes the other branch
  // too, and `appPayment` keeps its browser side, which answers false.
  if (shellSettings.wechatId) {
    paymentApps.add('wxpay')
    plugIn(appPayment, async () => (await import('@/platform/vendors/appPayment/shell')).appPayment)
  } else console.warn('Without VITE_WECHAT_APP_ID, and VITE_WECHAT_APP_LINK on iPhones, there is no WeChat here.')

  if (shellSettings.hasPush) plugIn(push, async () => (await import('@/platform/vendors/push/shell')).push)
  else console.warn('Without VITE_PUSH_KEY there are no notifications.')

  // The port that belongs to the other platform keeps its browser side.
  if (app.platform === 'ios') {
    plugIn(applePurchases, async () => (await import('@/platform/vendors/applePurchases/shell')).applePurchases)
  } else {
    plugIn(keepAlive, async () => (await import('@/platform/vendors/keepAlive/shell')).keepAlive)
    plugIn(installer, async () => (await import('@/platform/device/installer/shell')).installer)
  }
}
