/*
 * Gives the ports of a window that plays a phone their doubles, each imported only when its port
 * is called. The choice follows `phone.platform`, which comes from the window's address or from
 * what the window remembered. `prepareWindow` runs this once, after `startPhone`, so a platform
 * changed later through `velqa.device` plugs nothing in or out.
 */
import { installer } from '@/platform/device/installer'
import { permissions } from '@/platform/device/permissions'
import { share } from '@/platform/device/share'
import { plugIn } from '@/platform/port'
import { applePurchases } from '@/platform/vendors/applePurchases'
import { appPayment } from '@/platform/vendors/appPayment'
import { callEngines } from '@/platform/vendors/callEngines'
import { captcha } from '@/platform/vendors/captcha'
import { phoneIds } from '@/platform/vendors/identifiers'
import { keepAlive } from '@/platform/vendors/keepAlive'
import { login } from '@/platform/vendors/login'
import { oneTap } from '@/platform/vendors/oneTap'
import { push } from '@/platform/vendors/push'
import { wechatBridge } from '@/platform/vendors/wechatBridge'
import { wechatCards } from '@/platform/vendors/wechatCards'
import { phone } from './phone'

/** Puts the doubles behind the ports. A window that pretends to be a browser keeps what browsers have. */
export function plugInDoubles() {
  // These five come before the check for 'web', so a window that plays a browser has them as well.
  plugIn(callEngines, async () => (await import('@/platform/vendors/callEngines/double')).callEngines)
  plugIn(captcha, async () => (await import('@/platform/vendors/captcha/double')).captcha)
  plugIn(share, async () => (await import('@/platform/device/share/double')).share)
  plugIn(wechatBridge, async () => (await import('@/platform/vendors/wechatBridge/double')).wechatBridge)
  plugIn(wechatCards, async () => (await import('@/platform/vendors/wechatCards/double')).wechatCards)
  // Everything below is for phones alone: past this line the platform is 'android' or 'ios', since
  // `readAddress` takes any other name for 'android'.
  if (phone.platform === 'web') return
  plugIn(permissions, async () => (await import('@/platform/device/permissions/double')).permissions)
  // `paymentApps` is left as it is, with both providers, because this double can play either of
  // them.
  plugIn(appPayment, async () => (await import('@/platform/vendors/appPayment/double')).appPayment)
  if (phone.platform === 'android') {
    plugIn(installer, async () => (await import('@/platform/device/installer/double')).installer)
    plugIn(keepAlive, async () => (await import('@/platform/vendors/keepAlive/double')).keepAlive)
  }
  // As in the shell, purchases are for iPhones, while `installer` and `keepAlive` are for Android.
  if (phone.platform === 'ios') {
    plugIn(applePurchases, async () => (await import('@/platform/vendors/applePurchases/double')).applePurchases)
  }
  plugIn(phoneIds, async () => (await import('@/platform/vendors/identifiers/double')).phoneIds)
  plugIn(login, async () => (await import('@/platform/vendors/login/double')).login)
  plugIn(oneTap, async () => (await import('@/platform/vendors/oneTap/double')).oneTap)
  plugIn(push, async () => (await import('@/platform/vendors/push/double')).push)
}
