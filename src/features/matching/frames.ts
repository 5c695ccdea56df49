import { tell } from '@/common/store/audience'
import type { FrameHandlers } from '@/common/store/frames'
import { lastOfBurst } from '@/common/use/lastOfBurst'

const SETTLE_MS = 300

export const matchingFrames = {
  match_push: lastOfBurst(SETTLE_MS, (frame) => tell('match_push', frame)),
  match_cancel: lastOfBurst(SETTLE_MS, (frame) => tell('match_cancel', frame)),
  match_sign_up: lastOfBurst(SETTLE_MS, (frame) => tell('match_sign_up', frame)),
  match_take: lastOfBurst(SETTLE_MS, (frame) => tell('match_take', frame)),
} satisfies Partial<FrameHandlers>
