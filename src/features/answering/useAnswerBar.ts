import { computed, reactive, ref, shallowReactive, toRefs } from 'vue'
import type { Answer } from '@/common/api/reply'
import { hasSucceeded } from '@/common/api/success'
import { sendFile } from '@/common/use/sendFile'
import { useFormDraft } from '@/common/use/useFormDraft'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { $user } from '@/common/user'
import type { Recording } from '@/platform/device/recorder'
import { showToast } from '@/platform/messages'
import { onShow } from '@/platform/pages/page'
import { STILL_SENDING } from '@/platform/pages/state'
import { useReviewNotice } from './useReviewNotice'

/** The person whom an answer is for. Without one it is for everybody. */
export interface Addressee {
  name: string
  /** What the request says of them. */
  fields: Record<string, number | string | undefined>
}

export interface Said {
  conten: string
  /** 1 text, 2 voice. */
  type: 1 | 2
  /** Of a voice, in milliseconds. */
  time?: number
}

interface Options {
  /** Under this name the phone keeps what is written, with its addressee. */
  draft: string
  placeholder: string
  longest: number
  /** Why this person may not speak. */
  whyNot?(): string | undefined
  /** Tells the person that a recording is too short, where the usual toast does not fit. */
  tooShort?(): unknown
  send(said: Said, addressee?: Addressee): Promise<Answer<{ biao?: unknown }>>
  /** False while the service still has to look at it. */
  onTaken(isPublished: boolean, isReply: boolean): unknown
  /** Reads the answers again, so that the person sees their own. */
  readAnew(): unknown
}

/**
 * Recordings that the service does not have yet, by draft and person. They outlive the page, but not the app: the
 * phone's store takes no sound.
 */
const recordings = shallowReactive(new Map<string, Recording>())
/** Where the service keeps a recording already. */
const addresses = new WeakMap<Blob, string>()

/** What somebody writes or says beneath something. Neither is lost to a refusal or a weak network. */
export function useAnswerBar({
  draft: name,
  placeholder,
  longest,
  whyNot,
  tooShort,
  send,
  onTaken,
  readAnew,
}: Options) {
  const tellReview = useReviewNotice('评论成功')
  const written = reactive<{ conten: string; addressee: Addressee | null }>({ conten: '', addressee: null })
  const draft = useFormDraft(written, { name, onSentElsewhere: readAnew })
  onShow(draft.catchUp)
  const { conten, addressee } = toRefs(written)
  const isVoice = ref(false)
  const recordingKey = () => `${name} ${$user.userinfo.id}`
  const recording = computed(() => (draft.isElsewhere.value ? undefined : recordings.get(recordingKey())))

  /** Sends an answer. `letGo` drops its draft before anything else can fail; the result is what to do after that. */
  async function deliver(said: Said, letGo: () => void) {
    const to = addressee.value ?? undefined
    const reply = await send(said, to)
    if (!hasSucceeded(reply)) return
    letGo()
    const isPublished = Number(reply.data?.biao ?? 1) !== 0
    if (!isPublished) tellReview()
    return async () => {
      await onTaken(isPublished, to !== undefined)
      if (isPublished) await readAnew()
    }
  }

  const [submit, isSending] = useOneAtATime(async () => {
    if (!(await $user.loginModal())) return
    const text = conten.value
    const to = addressee.value
    if (!text.trim()) return showToast('请输入内容')
    const letGo = () => {
      // What the person has typed since the tap on the button stays in the field.
      if (conten.value.startsWith(text)) conten.value = conten.value.slice(text.length)
      if (addressee.value === to) addressee.value = null
    }
    const goOn = await draft.send(() => deliver({ conten: text.trim(), type: 1 }, letGo))
    await goOn?.()
  })

  const [sendVoice, isUploading] = useOneAtATime(async () => {
    const goOn = await draft.send(deliverVoice)
    await goOn?.()
  })
  async function deliverVoice() {
    if (!recording.value) return
    const key = recordingKey()
    const { file, duration } = recording.value
    const url = addresses.get(file) ?? (await sendFile(file, 'audio'))
    if (!url) return
    addresses.set(file, url)
    return deliver({ conten: url, type: 2, time: duration }, () => recordings.delete(key))
  }

  return reactive({
    conten,
    longest,
    isVoice,
    recording,
    isSending,
    /** The answer is being sent by another page, which the person has left. */
    isElsewhere: draft.isElsewhere,
    isUploading,
    submit,
    sendVoice,
    addressee,
    hint: computed(() => {
      if (draft.isElsewhere.value) return STILL_SENDING
      return addressee.value ? `回复@${addressee.value.name}：` : placeholder
    }),

    async switchMode() {
      if (await $user.loginModal()) isVoice.value = !isVoice.value
    },
    async answer(to: Addressee) {
      if (!(await $user.loginModal()) || draft.isElsewhere.value) return false
      addressee.value = to
      return true
    },
    forgetAddressee() {
      addressee.value = null
    },
    maySpeak() {
      const reason = draft.isElsewhere.value ? STILL_SENDING : whyNot?.()
      if (reason) showToast(reason)
      return !reason
    },
    keep(made: Recording) {
      recordings.set(recordingKey(), made)
    },
    discard() {
      recordings.delete(recordingKey())
    },
    tooShort,
  })
}
