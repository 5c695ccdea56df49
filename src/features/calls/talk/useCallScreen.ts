import { globalData } from '@/common/globalData'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { keepOn } from '@/platform/device/screen'
import { onBack, onHide, onReady, onShow } from '@/platform/pages/page'

/** While somebody is on the phone their screen stays on, nothing else rings, and only the call itself leads on. */
export function useCallScreen(log: (name: string, ...data: unknown[]) => void, isVideo = false) {
  onShow(() => {
    globalData.room_name_status = true
    keepOn(true)
    if (isVideo) $user.setScreenShotEnable(false)
    log('保持常亮状态显示屏幕', $user.versions)
  })
  onReady(() => isVideo || $user.setScreenShotEnable(true))
  onHide(() => {
    keepOn(false)
    log('用户息屏操作隐藏屏幕')
  })
  onBack(() => true)

  usePageScope().own(() => {
    keepOn(false)
    $user.setScreenShotEnable(true)
    globalData.room_name_status = false
    log('onUnload: 监听页面卸载1')
  })
}
