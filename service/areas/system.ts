import { type Area, done } from '../area'

export const system: Area = {
  'system/System/init': () => done(),
}
