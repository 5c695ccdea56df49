import { PrivacyScreen } from '@capacitor-community/privacy-screen'
import type { screenshots as port } from '.'

export const screenshots: typeof port = {
  allow: (isAllowed) => (isAllowed ? PrivacyScreen.disable() : PrivacyScreen.enable()),
}
