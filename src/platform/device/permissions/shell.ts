import { BatteryOptimization } from '@capawesome-team/capacitor-android-battery-optimization'
import { AndroidSettings, IOSSettings, NativeSettings } from 'capacitor-native-settings'
import { JPush } from 'capacitor-plugin-jpush'
import { nextReturn, phone } from '@/platform/shell/phone'
import { askForMedia, type Permissions } from '.'

export const permissions: Permissions = {
  async ask(name) {
    switch (name) {
      case 'microphone':
        return askForMedia({ audio: true })
      case 'camera':
        return askForMedia({ video: true })
      case 'notifications':
        return askToNotify()
      case 'windows':
        return (await mayStandAbove()) ? 'granted' : 'refused'
      case 'battery':
        await BatteryOptimization.requestIgnoreBatteryOptimization()
        return (await BatteryOptimization.isBatteryOptimizationEnabled()).enabled ? 'refused' : 'granted'
      default:
        // The person chooses pictures in the phone's own list, and starts a call in its dialler.
        return 'granted'
    }
  },

  canNotify: async () => (await JPush.checkPermissions()).permission === 'granted',

  async openSettings() {
    const hasReturned = nextReturn()
    await NativeSettings.open({
      optionAndroid: AndroidSettings.ApplicationDetails,
      optionIOS: IOSSettings.App,
    })
    await hasReturned
  },
}

/** The plug-ins never answer when they are asked for what has been granted already. */
async function askToNotify() {
  if (await permissions.canNotify()) return 'granted'
  const { permission } = await JPush.requestPermissions()
  return permission === 'granted' ? 'granted' : permission === 'denied' ? 'blocked' : 'refused'
}

const mayStandAbove = async () => (await phone.mayStandAbove()).isAllowed || (await phone.askToStandAbove()).isAllowed
