import { api } from '@/common/api'
import { useApplyOnce } from '@/common/use/useApplyOnce'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import type { tagsOf } from '@/features/fields/choice'
import { showToast } from '@/platform/messages'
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

  /** Silence is not a refusal: an application that is in review now has arrived. */
  const leaveLater = useLeaveLater()
  const { apply } = useApplyOnce({
    name: 'listener',
    isSingle: true,
    // All of it would be too much to remember, and tells who somebody is.
    about: () => '',
    async count() {
      const now = await readStatuses()
      if (!now) return
      // Also while this page was open: then it is corrected, not filed once more.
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

  /** A step whose part is missing opens once more, and leads back to what has been filled in here. */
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
    // Whoever has heard nothing of theirs before the app was closed is told that this is it.
    if (!statuses || !isEither(statuses, IN_REVIEW) || storage.get('application_listener')) return true
    showToast(ALREADY_IN_REVIEW)
    return false
  }

  return {
    /** What was read before anybody fills in the form. */
    begin(known: Known) {
      applicant = known.applicant
      id = known.id
      statuses = known.statuses
    },
    mayGo: () => hasAllSteps() && isFree(),
    apply,
    async end() {
      endSteps(isCorrection)
      await leaveLater(() => pages.relaunch('pages/module_my/appay_res'), 0)
    },
  }
}
