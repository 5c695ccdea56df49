import { PrivacyScreen } from '@capacitor-community/privacy-screen'
import { phone } from '@/platform/shell/phone'
import type { Screen } from '.'

export const screen: Screen = {
  allowScreenshots: (isAllowed) => (isAllowed ? PrivacyScreen.disable() : PrivacyScreen.enable()),

  /** A web view's own way is not there on every phone. */
  async keepOn(isOn) {
    await phone.keepOn({ isOn })
    return true
  },
}
