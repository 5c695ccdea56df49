import { guardTappedPushes } from './common/push'
import type { ConnectionFrame, FrameHandlers, FrameType } from './common/store/frames'
import { handleFrames } from './common/store/socket'
import { $user } from './common/user'
import type { FromOtherFeatures } from './common/user/state'
import { callFrames } from './features/calls/frames'
import { conversationFrames } from './features/conversations/frames'
import { credentialFrames } from './features/credentials/frames'
import { matchingFrames } from './features/matching/frames'
import { checkOrderV } from './features/payment/checkOrder'
import { paymentFrames } from './features/payment/frames'
import { guardNotification } from './features/teenage/guard'
import type { CallVendor } from './platform/vendors/callEngines'

/** Without the connection's own kinds: one that no feature handles does not compile. */
const frames: FrameHandlers<Exclude<FrameType, ConnectionFrame>> = {
  ...conversationFrames,
  ...paymentFrames,
  ...callFrames,
  ...matchingFrames,
  ...credentialFrames,
}

const showCall = (vendor: CallVendor) => async () =>
  (await import('./features/calls/ringing/incoming')).showWaitingCall(vendor)

const members: Partial<FromOtherFeatures> = {
  getQnCall: showCall('qiniu'),
  getUserTencentCall: showCall('tencent'),
  getUserYunxinCall: showCall('netease'),
  checkOrderV,
  restore: async () => (await import('./features/coins/applePurchases')).restore(),
}

/** What features do from the start, whichever page is open. All of it is part of the first file: what is large comes by `import()`. */
export function joinFeatures() {
  handleFrames(frames)
  Object.assign($user, members)
  guardTappedPushes(guardNotification)
}
