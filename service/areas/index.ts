import type { Area } from '../area'
import { chat } from './chat'
import { messages } from './messages'
import { system } from './system'

/** All that is written so far. A path that is missing here answers 404 and is listed by `/control/gaps`. */
export const areas: Area = { ...system, ...chat, ...messages }
