/** Whether another app is on this phone. A browser does not tell. */
export async function isInstalled(name: 'wechat' | 'qq'): Promise<boolean> {
  if (import.meta.env.MODE !== 'standin') return false
  const { phone } = await import('@/platform/doubles/phone')
  return phone.platform !== 'web' && phone[name]
}
