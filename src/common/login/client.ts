import { app } from '@/platform/app'
import { startPush } from '../push'
import { readIdentifiers } from '../user/install'
import { session } from '../user/state'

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
