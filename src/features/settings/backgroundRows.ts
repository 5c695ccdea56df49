import { gotoAppPermissionSetting } from '@/common/tools/permissions'
import { permissions } from '@/platform/device/permissions'
import { showToast } from '@/platform/messages'
import { keepAlive } from '@/platform/vendors/keepAlive'

const LONG_MS = 3000

/** What Android must allow, or calls and messages don't reach somebody whose app rests. Each row with what its tap does. */
export const backgroundRows = [
  {
    title: '获取悬浮窗权限',
    async open() {
      if ((await permissions.ask('windows')) === 'granted') showToast('已授权成功')
      else await gotoAppPermissionSetting()
    },
  },
  {
    title: '申请加入电池优化白名单',
    async open() {
      const answer = await keepAlive.askToSpare()
      if (answer?.ok === 1 && answer.msg === 'success') showToast('已提交申请', { duration: LONG_MS })
    },
  },
  { title: '跳转到电池优化设置页', open: keepAlive.openBatterySettings },
  {
    title: '检查是否加入电池优化白名单',
    async open() {
      const answer = await keepAlive.isSpared()
      if (answer) showToast(answer.isIgnoring ? '已加入白名单' : '未加入白名单', { duration: LONG_MS })
    },
  },
  { title: '设置自启动、后台运行', open: keepAlive.openStartSettings },
]
