import { ref } from 'vue'
import { usePageScope } from '@/common/use/usePageScope'
import type { CallLine } from '@/features/calls/lines/line'
import { type CallEngine, type CallListeners, callEngines, type RoomEntry } from '@/platform/vendors/callEngines'

const ATTEMPTS = 4

/** The engine of one call. It ends with its page, also when it is ready only after that: no microphone is left open. */
export function useCallEngine(line: CallLine, listeners: CallListeners) {
  const { own } = usePageScope()
  let starting: Promise<CallEngine | undefined> | undefined
  let engine: CallEngine | undefined
  let isOver = false
  const isStarted = ref(false)

  /** What an engine still says after the call is no news. */
  const heard = Object.fromEntries(
    Object.entries(listeners).map(([name, hear]) => [
      name,
      (...news: unknown[]) => isOver || Reflect.apply(hear, undefined, news),
    ]),
  ) as unknown as CallListeners

  /** Resolves to nothing when the call has ended meanwhile. */
  async function start() {
    if (isOver) return
    starting ??= callEngines.create(line.vendor, line.settings, heard)
    const started = await starting
    if (!started) throw new Error(`There is no engine of ${line.vendor}`)
    if (isOver) return
    isStarted.value = true
    engine = started
    return engine
  }

  /** Resolves to whether the partner hears the person, and to nothing when the call has ended meanwhile. */
  async function join(entry: RoomEntry) {
    const started = await start()
    for (let attempt = 1; started; attempt++) {
      try {
        const isHeard = await started.join(entry)
        return isOver ? undefined : isHeard
      } catch (error) {
        if (isOver) return
        listeners.note('加入房间失败', String(error))
        // Where nobody answers, an engine has tried often enough by itself.
        if (attempt === ATTEMPTS || (error as Error).name === 'TimeoutError') throw error
      }
    }
  }

  const destroy = own(() => {
    isOver = true
    engine = undefined
    starting?.then((started) => started?.destroy()).catch(() => {})
  })

  return { start, join, destroy, isStarted, current: () => engine }
}
