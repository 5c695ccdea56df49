/** Whether another app is on this phone. */
export async function isInstalled(_name: 'wechat' | 'qq'): Promise<boolean> {
  return false
}
