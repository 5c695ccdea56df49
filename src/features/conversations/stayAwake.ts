import { globalData } from '@/common/globalData'
import { app } from '@/platform/app'
import { permissions } from '@/platform/device/permissions'
import { keepAlive } from '@/platform/vendors/keepAlive'

/** Messages and calls reach a resting Android phone only while the app runs. After a failure the next visit tries again. */
export async function stayAwake() {
  if (app.platform !== 'android' || globalData.is_JModule_flag || !(await permissions.canNotify())) return
  const answer = await keepAlive.onKeep({
    channelId: app.channel || 'velqa',
    channelName: app.channel || 'Velqa',
    title: 'Velqa',
    content: 'Velqa正在运行,确保您及时接收消息提醒',
  })
  globalData.is_JModule_flag = answer?.ok === true
}
