import { showToast } from '@/platform/messages'
import type { CallListeners } from '@/platform/vendors/callEngines'

const words = ['网络未知', '网络极好', '网络不错', '网络一般', '网络比较差', '网络非常差', '无网络']
const POOR = 3
const SHOWN_MS = 3000

/** Tells the person whose network is weak when the sound is bad, and says it once for as long as that lasts. */
export function callQuality(myId: string, log: (text: string) => void): CallListeners['quality'] {
  let told = ''
  return (people) => {
    const text = people
      .map(({ person, sending, receiving }) =>
        person === myId ? (['当前', receiving] as const) : (['对方', sending] as const),
      )
      .flatMap(([whose, quality]) => (quality < POOR ? [] : whose + words[quality]))
      .join('，')
    if (text && text !== told) {
      showToast(text, { duration: SHOWN_MS })
      log(text)
    }
    told = text
  }
}
