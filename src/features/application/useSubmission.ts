import { api } from '@/common/api'
import { useApplyOnce } from '@/common/use/useApplyOnce'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import type { tagsOf } from '@/features/fields/choice'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { type Applicant, type Profile, writeRecord } from './record'
import {
  ALREADY_IN_REVIEW,
  COUNSELLOR,
  IN_REVIEW,
  isEither,
  type Kind,
  REFUSED,
  readStatuses,
  type Statuses,
} from './status'
import { endSteps } from './steps'

interface Known {
  applicant: Applicant
  statuses: Statuses
  /** Of the application that was sent before. */
  id: string
}

/** Sends the whole application once, with what the earlier steps have left. One that was refused is corrected. */
export function useSubmission(type: Kind) {
  let applicant: Applicant = { name: '', number: '', phone: '' }
  let id = ''
  let statuses: Statuses | undefined
  let isRefused = false
  let isCorrection = false

  const page = usePage()
  const leaveLater = useLeaveLater()
  const { apply } = useApplyOnce({
    name: 'listener',
    isSingle: true,
    // The whole application is too much to remember, and full of personal data: any one counts as the same.
    about: () => '',
    async count() {
      const now = await readStatuses()
      if (!now) return
      // If the service has refused the application while this page was open, it is corrected instead of filed once
      // more.
      isRefused = isEither(now, REFUSED)
      if (isRefused) id ||= String(now.apply_id)
      return Number(isEither(now, IN_REVIEW))
    },
    send({ tags, ...profile }: Profile & { tags: ReturnType<typeof tagsOf> }) {
      const application = {
        list: [writeRecord(id, type, applicant, profile)],
        tags,
        skill_title: type === COUNSELLOR ? storage.get('appay_b_info')?.skill : [],
        label_sq: [],
        label_gx: [],
      }
      isCorrection = isRefused
      return isCorrection ? api.POSTAPPAYLIUPDATE(application) : api.POSTAPPAYLISTENERV(application)
    },
  })

  /** If the papers of an earlier step are missing, that step opens again and leads back to this form, which is kept. */
  function hasAllSteps() {
    const missing =
      type === COUNSELLOR && !storage.get('appay_b_info')
        ? 'pages/module_my/appay_b'
        : !storage.get('appay_c_info') && 'pages/module_my/appay_c'
    if (!missing) return true
    showToast('资料错误，请补齐')
    pages.replace(missing, { type })
    return false
  }

  function isFree() {
    // If this phone sent the application and never got an answer, `apply` tells the person that it has arrived.
    if (!statuses || !isEither(statuses, IN_REVIEW) || storage.get('application_listener')) return true
    showToast(ALREADY_IN_REVIEW)
    return false
  }

  return {
    /** Takes what the page has read, before the person fills in the form. */
    begin(known: Known) {
      applicant = known.applicant
      id = known.id
      statuses = known.statuses
    },
    // An application that has arrived from another page has taken the papers of the earlier steps with it.
    mayGo: () => isFree() && hasAllSteps(),
    apply,
    async end() {
      endSteps(isCorrection)
      if (!page.isTop()) showToast('已提交，等待审核中')
      await leaveLater(() => pages.relaunch('pages/module_my/appay_res'), 0)
    },
  }
}
