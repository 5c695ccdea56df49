import { tell, tellChat } from '@/common/store/audience'
import type { Frame, FrameHandlers } from '@/common/store/frames'
import { refreshWallet } from '@/common/store/wallet'
import { lastOfBurst } from '@/common/use/lastOfBurst'

const tellPaySheet = lastOfBurst(300, (frame: Frame<'pay'>) => tell('payService_pay', frame))

export const paymentFrames = {
  pay(frame) {
    tellChat(frame)
    tell('pay', frame)
    tellPaySheet(frame)
    refreshWallet()
  },
} satisfies Partial<FrameHandlers>
