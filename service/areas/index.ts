import type { Area } from '../area'
import { account } from './account'
import { agreementTexts } from './agreements'
import { banners } from './banners'
import { chat } from './chat'
import { directory } from './directory'
import { login } from './login'
import { messages } from './messages'
import { sleepAudio } from './sleepAudio'
import { sms } from './sms'
import { system } from './system'

/** All that is written so far. A path that is missing here answers 404 and is listed by `/control/gaps`. */
export const areas: Area = {
  ...system,
  ...sms,
  ...login,
  ...account,
  ...agreementTexts,
  ...banners,
  ...sleepAudio,
  ...chat,
  ...messages,
  ...directory,
}
