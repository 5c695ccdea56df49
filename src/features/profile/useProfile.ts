import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { hasSucceeded } from '@/common/api/success'
import { mayPickPictures } from '@/common/tools/permissions'
import { anew } from '@/common/use/anew'
import { closeAtBack } from '@/common/use/closeAtBack'
import { newestQuestion } from '@/common/use/newest'
import { sendDrawn } from '@/common/use/sendFile'
import { useFormDraft } from '@/common/use/useFormDraft'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { loadViewer } from '@/common/use/viewer'
import { $user } from '@/common/user'
import { cropPicture } from '@/platform/device/crop'
import { choosePictures } from '@/platform/device/pictures'
import { showLoading, showToast } from '@/platform/messages'
import { STILL_SENDING } from '@/platform/pages/state'
import { type ProfileInfo, readProfile } from './profile'

type Layer = 'nickname' | 'introduction' | 'birthday' | 'city' | 'area'
type Reviewed = Extract<keyof ProfileInfo, `staus_${string}`>

const IN_REVIEW = '您修改的信息正在加急审核中~'
export const LONGEST_NICKNAME = 9
export const LONGEST_INTRODUCTION = 2000
/** Chinese characters and these brackets. */
export const tidyNickname = (text: string) => text.replace(/[^\u4e00-\u9fa5【】]/g, '').slice(0, LONGEST_NICKNAME)

/** What somebody tells of themselves, changed piece by piece. The service looks at most changes before others see them. */
export function useProfile() {
  const profile = shallowRef<ProfileInfo>({})
  const layer = ref<Layer>()
  closeAtBack(layer, undefined)
  const nickname = ref('')
  const words = reactive({ introduction: '' })
  const draft = useFormDraft(words, { name: 'introduction', load: begin })

  /** Every show reads anew; what somebody is writing stays. */
  const { state, load } = usePageLoad(
    async () => {
      await loadViewer()
      return reread()
    },
    { needsLogin: true, isLive: true },
  )

  function begin() {
    state.value = 'loading'
    return load()
  }

  const [reread, outdate] = newestQuestion(async (isNewest) => {
    const read = await readProfile()
    if (!read) return false
    // An answer that was asked for before the last change would take that back: it is dropped.
    if (isNewest()) profile.value = read
    draft.fill({ introduction: read.introduction ?? '' })
    return true
  })

  /** Closes the editor after a change, unless the person has opened another one meanwhile. */
  function finish(own?: Layer) {
    if (layer.value === own) layer.value = undefined
  }

  /** Shows a change at once. A refusal brings the old value back; after a lost answer the profile is read again. */
  async function change<Part extends 'sex' | 'birthday' | 'city' | 'area'>(
    part: Part,
    value: ProfileInfo[Part],
    sending: Promise<Answer<unknown>>,
  ) {
    const before = profile.value[part]
    profile.value = { ...profile.value, [part]: value }
    const reply = await sending
    outdate()
    const isTaken = hasSucceeded(reply)
    // What has been read meanwhile may have put the old value back.
    profile.value = { ...profile.value, [part]: isTaken ? value : before }
    if (reply === null) await reread()
    return isTaken
  }

  const [saveNickname, isNaming] = useOneAtATime(async () => {
    const name = tidyNickname(nickname.value)
    if (!name) return showToast('只能输入2~9个字')
    if (!hasSucceeded(await api.POSTCHECKNICKNAME({ nickname: name }))) return
    if (!hasSucceeded(await api.POSTADDINFORMATION({ nickname: name }))) return
    finish('nickname')
    nickname.value = ''
    await reread()
  })

  const [saveIntroduction, isWriting] = useOneAtATime(async () => {
    if (!(await draft.save(() => api.POSTADDINFORMATION({ introduction: words.introduction })))) return
    finish('introduction')
    await reread()
  })

  /** Not one at a time: some browsers never tell that nothing was chosen. */
  async function changeHead() {
    if (profile.value.staus_headimg === 1) return showToast(IN_REVIEW)
    if (!(await mayPickPictures('camera'))) return
    const [chosen] = await choosePictures({ count: 1, from: 'either' })
    const content = chosen && (await cropPicture(chosen.url))
    if (!content) return
    const stopWaiting = showLoading('上传中', { mask: true })
    try {
      const pic = await sendDrawn(content)
      if (!pic || !hasSucceeded(await api.POSTADDINFORMATION({ pic }))) return
      showToast('上传成功', { icon: 'success' })
      await Promise.all([reread(), loadViewer()])
    } finally {
      stopWaiting()
    }
  }

  /** What the person has tapped last while an earlier choice is being saved. */
  const tappedSex = ref<number>()
  const saveSex = anew(async () => {
    const sex = tappedSex.value
    await change('sex', sex, api.POSTSEX({ sex }))
    if (tappedSex.value === sex) tappedSex.value = undefined
  })
  function chooseSex(sex?: number) {
    tappedSex.value = sex
    return saveSex()
  }

  const [savePlace, isPlacing] = useOneAtATime(async (place?: string) => {
    const kind = layer.value
    const isSaved =
      !place ||
      (kind === 'city'
        ? await change('city', place, api.POSTCITY({ city: place }))
        : await change('area', place, api.POSTUPDATEAREA({ area: place })))
    if (isSaved) finish(kind)
  })

  const [saveBirthday, isDating] = useOneAtATime(async (birthday: string) => {
    if (await change('birthday', birthday, api.POSTBIRTHDAY({ birthday }))) finish('birthday')
  })

  return reactive({
    state,
    load,
    profile,
    layer,
    nickname,
    words,
    isNaming,
    isWriting,
    isPlacing,
    isDating,
    saveNickname,
    saveIntroduction,
    changeHead,
    sex: computed(() => tappedSex.value ?? profile.value.sex),
    chooseSex,
    savePlace,
    saveBirthday,
    identity: computed(() => Number($user.userinfo.identity_id) || 0),

    /** Opens what belongs to a row, unless a change of it is being looked at. */
    edit(open: Layer | (() => unknown), reviewed?: Reviewed) {
      if (reviewed && profile.value[reviewed] === 1) return showToast(IN_REVIEW)
      if (typeof open === 'function') return open()
      if (open === 'introduction' && draft.isElsewhere.value) return showToast(STILL_SENDING)
      layer.value = open
    },

    closeLayer() {
      layer.value = undefined
    },
  })
}
