import { computed, reactive, ref } from 'vue'
import { prepareRecorder, type Recording, startRecording, type Take } from '@/platform/device/recorder'
import { showModal, showToast } from '@/platform/messages'
import { rpxToPixels } from '@/platform/rpx'
import { mayRecord } from './rights'

/** How far up the finger takes the recording back. */
const CANCEL_RPX = 100
/** People lift the finger with the last word still on their lips. */
const TAIL_MS = 800

/** What is not longer than this is refused. */
const SHORTEST_MS = 1000

type State = 'idle' | 'opening' | 'recording' | 'ending'

interface Habits {
  /** Only a lifted finger or an interruption ends it, nothing takes it back, and whoever gets it says if it is too short. */
  isFirm?: boolean
  /** Says that a recording is too short, where the usual words don't fit. */
  tooShort?(): unknown
}

/**
 * Records as long as a finger rests on a button. A recording that reaches the recorder's limit ends there and counts.
 * `seconds` are those that had passed when the finger was lifted.
 */
export function useHoldToTalk(
  onRecorded: (recording: Recording, seconds: number) => void,
  { isFirm = false, tooShort = () => showToast('录音时间不能小于1秒或大于60秒') }: Habits = {},
) {
  const state = ref<State>('idle')
  const willStop = ref(false)
  const seconds = ref(0)
  let take: Take | undefined
  let startY = 0
  let tail: ReturnType<typeof setTimeout> | undefined
  let hasRight = false
  let presses = 0

  async function voiceBegin(y: number) {
    if (state.value !== 'idle') return
    state.value = 'opening'
    willStop.value = false
    seconds.value = 0
    startY = y
    const own = ++presses
    hasRight ||= await mayRecord()
    // The question has taken the finger away, and it may be back by now.
    if (state.value !== 'opening' || own !== presses) return
    if (!hasRight) return reset()
    take = startRecording({
      onStart: () => (state.value = 'recording'),
      onElapsed(elapsed) {
        if (state.value === 'recording') seconds.value = elapsed
      },
      onStop: recordEnd,
      onFail() {
        hasRight = false
        reset()
        showModal({
          title: '温馨提示',
          content: '录音失败: 未开始录音(不支持录音或没有打开录音权限)',
          showCancel: false,
        })
      },
    })
  }

  function voiceMove(y: number) {
    if (state.value === 'recording' && !isFirm) willStop.value = startY - y >= rpxToPixels(CANCEL_RPX)
  }

  function voiceEnd() {
    if (state.value === 'opening' || willStop.value) return voiceCancel()
    if (state.value !== 'recording') return
    state.value = 'ending'
    tail = setTimeout(() => take?.stop(), TAIL_MS)
  }

  /** Drops what is being recorded. What was finished is kept, without its tail. */
  function voiceCancel() {
    if (state.value === 'ending' || (isFirm && state.value === 'recording')) return take?.stop()
    drop()
  }

  function drop() {
    take?.drop()
    reset()
  }

  function recordEnd(recording: Recording) {
    const isDropped = willStop.value
    reset()
    if (isDropped) return
    if (!isFirm && recording.duration <= SHORTEST_MS) return void tooShort()
    onRecorded(recording, seconds.value)
  }

  function reset() {
    clearTimeout(tail)
    take = undefined
    willStop.value = false
    state.value = 'idle'
  }

  return reactive({
    recording: computed(() => state.value === 'recording' || state.value === 'ending'),
    willStop,
    seconds,
    /** On the button. */
    buttonText: computed(() => (state.value === 'recording' ? '松开 结束' : '按住 说话')),
    /** Over the page while it records. */
    cancelHint: computed(() => (willStop.value ? '松开手指 取消发送' : '手指上滑 取消发送')),
    prepare: prepareRecorder,
    voiceBegin,
    voiceMove,
    voiceEnd,
    voiceCancel,
    drop,
  })
}
