import { tell } from '@/common/store/audience'
import type { FrameHandlers } from '@/common/store/frames'
import { lastOfBurst } from '@/common/use/lastOfBurst'

export const credentialFrames = {
  check: lastOfBurst(300, (frame) => tell('become_check', frame)),
} satisfies Partial<FrameHandlers>
