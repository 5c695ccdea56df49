import { computed, isRef, nextTick, type Reactive, reactive, ref, shallowRef, watch } from 'vue'
import type { Answer, Reply } from '@/common/api/reply'
import { hasSucceeded, tellFailure } from '@/common/api/success'
import { loginModal } from '@/common/user/account'
import { session } from '@/common/user/state'
import { showToast } from '@/platform/messages'
import { onShow, usePage } from '@/platform/pages/page'
import type { LoadState } from '@/platform/pages/state'
import { keepCursor } from './keepCursor'
import { useFormDraft } from './useFormDraft'
import { useOneAtATime } from './useOneAtATime'
import { usePageLoad } from './usePageLoad'
import { useRereading } from './useRereading'
import { useSaveQuestion } from './useSaveQuestion'
import type { Uploads } from './useUploads'

/** The first one that is not fine is told, and its field marked. */
export type Check<Field> = [isFine: unknown, field: Field, complaint: string]

interface Options<Fields extends object, Data> {
  /** The empty form. Files on their way (`useUploads`) count as the list of their paths. */
  fields: Fields
  /** Reads what the service holds. The form appears once that is there; later readings fill only untouched fields. */
  read?(): Promise<Partial<Reactive<Fields>> | undefined | false | null>
  /** Other pages or phones can change the same record, which is sent whole: untouched fields are read again before. */
  isShared?: boolean
  /** Texts come without the blanks around them, here and in `send`. */
  checks?(fields: Reactive<Fields>): Check<keyof Fields>[]
  /** Asks the person once more. */
  mayGo?(): unknown
  send(fields: Reactive<Fields>): Promise<Answer<Data>>
  /** Whether the service has taken it; if not, tells the person why. */
  isTaken?(reply: Answer<Data>): boolean
  /** The button stays busy until this has ended. */
  onTaken?(reply: Reply<Data>): unknown
  /** A name under which the phone keeps what is written, until it is taken. */
  draft?: string
  /** One of several pages that are sent together: `send` hands it on, and its draft stays until the last one ends it. */
  isStep?: boolean
  /** Tells a person who sends the form while files are still on their way. Without it the button waits for them. */
  tellsUploads?: boolean
  /** What is being changed, for the question that a back with unsaved changes asks. */
  subject?: string
}

/** Checks and sends what a person fills in, once at a time, and loses none of it. `components/form/FormFrame.vue` draws it. */
export function useForm<Fields extends object, Data = unknown>(options: Options<Fields, Data>) {
  const { read, isShared, checks, mayGo, send, isTaken = hasSucceeded, onTaken } = options
  const { subject, isStep, tellsUploads } = options
  const page = usePage()
  const fields = reactive(options.fields)
  const fileNames = (Object.keys(options.fields) as (keyof Fields)[]).filter((name) => isUploads(options.fields[name]))
  const files = fileNames.map((name) => options.fields[name] as Uploads)
  /** What keeps it from being sent, until something changes. */
  const wrong = shallowRef<keyof Fields>()
  const forget = () => {
    wrong.value = undefined
  }
  watch(fields, forget, { flush: 'sync' })

  const { state: ownState, load } = read
    ? usePageLoad(fill, { needsLogin: true })
    : useOpenForm(options.draft !== undefined)
  const draft = useFormDraft(fields as object, { name: options.draft, load: read && begin })
  const state = computed(() => (draft.isElsewhere.value ? 'sending' : ownState.value))

  function begin() {
    ownState.value = 'loading'
    return load()
  }
  async function fill() {
    const { token } = session
    const loaded = await read?.()
    if (loaded && token === session.token) draft.fill(loaded)
    return loaded
  }

  const isChecked = ref(false)
  const [submit, isBusy] = useOneAtATime(async () => {
    isChecked.value = false
    if (state.value === 'signedOut') return load()
    if (state.value !== 'ready') return
    const goOn = await draft.send(attempt)
    await goOn?.()
  })

  /** Checks and sends the form. Returns what to do next once the service has taken it. */
  async function attempt() {
    const writer = session.userinfo.id
    // Clears the mark first, so that a second tap leads the person to the missing field again.
    if (wrong.value !== undefined) {
      forget()
      await nextTick()
    }
    if (tellsUploads && files.some(({ isRunning }) => isRunning())) return complain('图片上传中，请稍后保存')
    if (files.length) {
      const paths = await Promise.all(files.map(({ finish }) => finish()))
      if (paths.includes(undefined)) return complain('有文件没有上传成功，请重试', fileNames[paths.indexOf(undefined)])
    }

    const fault = checks?.(trim(fields)).find(([isFine]) => !isFine)
    if (fault) return complain(fault[2], fault[1])
    isChecked.value = true
    if (isShared && !(await fill())) return void (session.token && tellFailure(null))
    if (mayGo && !(await mayGo())) return
    // Files take their time: whoever has signed in meanwhile must not send it in their own name.
    if (session.userinfo.id !== writer) return

    const settle = draft.take()
    const reply = (await send(trim(fields))) ?? (await findArrived())
    if (isTaken(reply)) {
      if (!isStep) settle()
      return () => onTaken?.(reply as Reply<Data>)
    }
    // The person is on another page by now: the message says which attempt has failed.
    if (reply === null && options.draft && !page.isTop()) showToast('刚才填写的内容可能没有提交成功，已为您保留')
  }

  function complain(fault: string, field?: keyof Fields) {
    wrong.value = field
    showToast(fault)
  }

  /** When only the answer was lost, the service holds the same as the form by now: that is a success. */
  const findArrived = async () =>
    isShared && (await fill()) && !draft.isChanged() ? ({ code: 1, msg: '保存成功', data: {} } as Reply<Data>) : null

  /** For `v-bind` on the control that changes it. */
  const field = <Name extends keyof Reactive<Fields>>(name: Name) => ({
    modelValue: fields[name],
    'onUpdate:modelValue': (value: Reactive<Fields>[Name]) => {
      fields[name] = value
    },
    wrong: wrong.value === name,
  })

  /** For a button that is dim until then. */
  const isComplete = computed(() => !checks?.(trim(fields)).some(([isFine]) => !isFine))

  /** What stands in the form is on its way: a change would be seen and not count, so its fields are `inert`. */
  const isSending = computed(() => isBusy.value && isChecked.value)
  keepCursor(isSending)

  const form = reactive({
    ...{ state, wrong, isComplete, isSending, fields, field, load, submit, giveUp: draft.giveUp },
    isBusy: computed(() => isBusy.value || draft.isElsewhere.value),
  })
  if (subject) useSaveQuestion(`您的${subject}有进行修改，未进行保存，是否进行保存？`, draft.isChanged, form)
  return form
}

/**
 * A form that begins empty. With `isOwn` it is hidden after the session has ended: the next person must not read it.
 */
function useOpenForm(isOwn: boolean) {
  const state = ref<LoadState>('ready')
  const rereading = useRereading()
  onShow(() => {
    state.value = isOwn && rereading.lacksLogin() ? 'signedOut' : 'ready'
  })
  return { state, load: loginModal }
}

const isUploads = (field: unknown): field is Uploads => isRef(field) && 'finish' in field

function trim<Fields extends object>(fields: Fields) {
  const trimmed = Object.entries(fields).map(([name, value]) => [
    name,
    typeof value === 'string' ? value.trim() : value,
  ])
  return Object.fromEntries(trimmed) as Fields
}
