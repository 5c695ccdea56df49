import { reactive } from 'vue'
import { showToast } from '@/platform/messages'
import type { CallEngine } from '@/platform/vendors/callEngines'

/** How the engine is asked, and what person and service are told of its answer: on, then off. */
const kinds = {
  microphone: { set: 'setMicrophone', texts: ['麦克风已开启', '麦克风已关闭'], codes: [2, 1] },
  loudspeaker: { set: 'setLoudspeaker', texts: ['声音已切换为“扬声器”', '声音已切换为“听筒”'], codes: [4, 3] },
  camera: { set: 'setCamera', texts: ['打开摄像头', '关闭摄像头'], codes: [6, 5] },
} as const

type Kind = keyof typeof kinds
type Code = (typeof kinds)[Kind]['codes'][number]

/** What is on is what the engine says, whatever was tapped. */
export function useCallSwitches(engine: () => CallEngine | undefined, report: (code: Code) => void) {
  const isOn = reactive({ microphone: true, loudspeaker: false, camera: false })

  /** Without an engine it does nothing, and neither person nor service is told. */
  async function set(kind: Kind, wish: boolean) {
    const answer = await engine()
      ?.[kinds[kind].set](wish)
      .catch(() => undefined)
    if (answer === undefined || !engine()) return
    isOn[kind] = answer
    return answer
  }

  /** Turns it over unless told otherwise. */
  async function turn(kind: Kind, wish = !isOn[kind]) {
    const answer = await set(kind, wish)
    if (answer === undefined) return
    const { texts, codes } = kinds[kind]
    const place = answer ? 0 : 1
    showToast(texts[place])
    report(codes[place])
  }

  return { isOn, set, turn }
}
