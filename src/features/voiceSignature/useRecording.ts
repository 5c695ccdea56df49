import { reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded, orArrived } from '@/common/api/success'
import { sendFile } from '@/common/use/sendFile'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { mayRecord } from '@/features/chat/rights'
import { useHoldToTalk } from '@/features/chat/useHoldToTalk'
import type { Recording } from '@/platform/device/recorder'
import { showModal, showToast } from '@/platform/messages'
import { onBack, onHide, onUnload } from '@/platform/pages/page'
import { readSignatures } from './signature'

const SHORTEST_S = 15
export const LONGEST_S = 60

interface Made {
  recording: Recording
  seconds: number
  /** Where the service keeps it, once it is there. */
  src?: string
}

/** A new recording. It is kept until it is up, or until its listener wants to try again. */
export function useRecording() {
  const isOpen = ref(false)
  const made = shallowRef<Made>()
  const leaveLater = useLeaveLater()

  const talk = useHoldToTalk(
    (recording, seconds) => {
      if (seconds >= SHORTEST_S && seconds <= LONGEST_S) made.value = { recording, seconds }
      else {
        const content = '声音签名时间不能小于15秒或大于60秒哦'
        showModal({ title: '温馨提示', content, showCancel: false })
      }
    },
    { isFirm: true },
  )
  // When a call takes the microphone, what the listener has said until then is kept.
  onHide(talk.voiceCancel)
  onUnload(talk.drop)

  const [upload, isUploading] = useOneAtATime(async () => {
    const own = made.value
    if (!own) return
    own.src ??= await sendFile(own.recording.file)
    // The listener may have begun another recording meanwhile.
    if (!own.src || made.value !== own) return
    const { src } = own
    const reply = await orArrived(api.POSTUSERADDVOICE({ src, time: own.seconds * 1000 }), () => hasArrived(src))
    if (!hasSucceeded(reply)) return
    made.value = undefined
    showToast(reply.msg || '上传成功', { icon: 'success' })
    await leaveLater()
  })

  onBack(() => {
    if (made.value || talk.recording) return true
    if (!isOpen.value) return false
    close()
    return true
  })

  function close() {
    talk.drop()
    isOpen.value = false
  }

  return reactive({
    ...{ isOpen, made, talk, upload, isUploading, close },

    async open() {
      talk.prepare()
      isOpen.value = await mayRecord()
    },
    /** On its way the file can be given up; once it is there, it is being made the signature. */
    drop() {
      if (!isUploading.value || !made.value?.src) made.value = undefined
    },
  })
}

/** Whether a recording has arrived although its answer was lost: sent again it would be there twice. */
async function hasArrived(path: string) {
  return (await readSignatures())?.list.some(({ src }) => src.endsWith(path))
}
