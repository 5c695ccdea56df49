import { startPush } from '@/common/push'
import { readIdentifiers } from '@/common/user/install'
import { session } from '@/common/user/state'
import { app } from '@/platform/app'

/** The person has agreed to the terms. What had to wait for that on this phone begins. */
export function agreeToTerms() {
  if (app.hasConsent) return
  app.giveConsent()
  startPush()
}

/** By what the service knows this install when somebody logs in. */
export const describeClient = async () => ({
  client_type: session.message_type,
  source_channel: session.source_channel,
  package_name: session.XAppPackage,
  ...(await readIdentifiers()),
})
