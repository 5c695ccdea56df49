import type { World } from '../world'
import { crowd } from './crowd'

export { conversations } from './chats'
export { notices, visits } from './notices'
export { people } from './people'

/** What the named scenes add to a fresh world. */
export const scenes: Record<string, (world: World) => void> = { crowd }
