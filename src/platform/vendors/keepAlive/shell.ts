import { BatteryOptimization } from '@capawesome-team/capacitor-android-battery-optimization'
import { AndroidSettings, NativeSettings } from 'capacitor-native-settings'
import { app, onAppShow } from '@/platform/app'
import { type Notice, phone } from '@/platform/shell/phone'
import type { KeepAlive } from '.'

/**
 * Android's kinds of service, both declared in the manifest. One that names none is all of them, and Android refuses a
 * service that counts on a microphone which nobody has allowed yet.
 */
const CONNECTION = 1 << 30
const MICROPHONE = 1 << 7
/** The number of its notification. */
const SERVICE = 1

const inCall: Notice = { channelId: 'call', channelName: '通话', title: 'Velqa', content: '正在通话中' }

let kept: Notice | undefined
let isHeld = false
/** What runs now: there is one service, which changes its kind. */
let running: typeof CONNECTION | typeof MICROPHONE | undefined
let told: Notice | undefined

export const keepAlive: KeepAlive = {
  async onKeep(notice) {
    kept = notice
    await settle()
    return { ok: running !== undefined }
  },

  async holdMicrophone(isWanted) {
    isHeld = isWanted
    await settle()
  },

  isSpared: async () => ({ isIgnoring: !(await BatteryOptimization.isBatteryOptimizationEnabled()).enabled }),

  async askToSpare() {
    try {
      await BatteryOptimization.requestIgnoreBatteryOptimization()
      return { ok: 1, msg: 'success' }
    } catch (error) {
      return { ok: 0, msg: String(error) }
    }
  },

  openBatterySettings: () => BatteryOptimization.openBatteryOptimizationSettings(),

  async openStartSettings() {
    await NativeSettings.openAndroid({ option: AndroidSettings.ApplicationDetails })
  },
}

onAppShow(settle)

let work = Promise.resolve()

/** One change after the other. */
function settle() {
  work = work.then(change)
  return work
}

async function change() {
  const wanted = isHeld ? MICROPHONE : kept && CONNECTION
  const notice = isHeld ? inCall : kept
  if (wanted === running && notice === told) return
  try {
    // Behind other apps Android starts no service. The one that runs stays until the next show, and tells what is true.
    if (notice && !app.isForeground) {
      if (running) await phone.showNotice({ id: SERVICE, ...notice })
    } else {
      running = wanted
      await (notice ? phone.stayAwake({ id: SERVICE, kind: wanted as number, ...notice }) : phone.rest())
    }
    told = notice
  } catch (error) {
    console.warn(error)
    running = undefined
  }
}
