import { expect, test, vi } from 'vitest'
import { phone } from '@/platform/standin/phone'
import { wechatCards as browser, type WechatCards } from '.'
import { wechatCards as double } from './double'

const script = vi.hoisted(() => {
  let onError = () => {}
  let onReady = () => {}
  const sent: { link: string }[] = []
  const update = (card: { link: string }) => void sent.push(card)
  const config = ({ signature }: { signature: string }) => (signature ? onReady() : onError())
  return {
    sent,
    default: {
      error(fn: () => void) {
        onError = fn
      },
      ready(fn: () => void) {
        onReady = fn
      },
      updateAppMessageShareData: update,
      updateTimelineShareData: update,
      config,
    },
  }
})
vi.mock('weixin-js-sdk', () => script)

const sides: [string, WechatCards, () => string | undefined][] = [
  ['browser', browser, () => script.sent.at(-1)?.link],
  ['double', double, () => phone.card?.link],
]

test.each(sides)('%s: a card stands in WeChat only with the word of the service', async (_, cards, offered) => {
  const card = { title: '', desc: '', imgUrl: '', link: 'https://velqa.test/invite' }
  const signature = { appId: 'a', timestamp: 1, nonceStr: 'n', signature: '' }
  expect([await cards.offer(card, signature), offered()]).toEqual([false, undefined])
  expect([await cards.offer(card, { ...signature, signature: 's' }), offered()]).toEqual([true, card.link])
})
