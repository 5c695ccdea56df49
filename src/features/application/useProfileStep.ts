import { ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { useApplyOnce } from '@/common/use/useApplyOnce'
import { useForm } from '@/common/use/useForm'
import { PictureEntry, toPaths, usePictures } from '@/common/use/usePictures'
import { type Choice, readChoice, tagsOf } from '@/features/fields/choice'
import { Field } from '@/features/fields/field'
import { useFieldPicker } from '@/features/fields/useFieldPicker'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { joinOwn, nextId, type OwnField, ownField } from './ownFields'
import { type Applicant, writeRecord } from './record'
import {
  ALREADY_IN_REVIEW,
  COUNSELLOR,
  IN_REVIEW,
  isEither,
  REFUSED,
  readApplication,
  readKind,
  readStatuses,
  type Statuses,
} from './status'
import { endSteps, INCOMPLETE, listOf, stepDrafts, useHandOver } from './steps'
import { useHead } from './useHead'

const Person = { user: { name: 'text', number: 'text', phone: 'text', introduction: 'text' } } as const
const Sent = {
  id: 'text',
  /** Marital status. */
  city: 'text',
  education: 'text',
  education_img: 'text',
  headimg: 'text',
  introduction: 'text',
  app_comment_img: 'text',
  proof_img: [PictureEntry],
  tags: [Field],
} as const

/** What others will see of somebody. With what the earlier steps have left it is sent from here. */
export function useProfileStep() {
  const type = readKind(usePage().query.type)
  useHandOver('appay_b_info')
  useHandOver('appay_c_info')
  const { paths: headimg, head } = useHead()
  const education = usePictures(1)
  const review = usePictures(1)
  const proofs = usePictures(9)

  const offered = shallowRef<Field[]>([])
  const ownFields = ref<OwnField[]>([])
  const allFields = () => [...offered.value, ...ownFields.value.map(ownField)]
  let applicant: Applicant = { name: '', number: '', phone: '' }
  let applicationId = ''
  let isRefused = false
  let isCorrection = false
  let statuses: Statuses | undefined

  /** Silence is not a refusal: an application that is in review now has arrived. */
  const { apply, leave } = useApplyOnce({
    name: 'listener',
    isSingle: true,
    // All of it would be too much to remember, and tells who somebody is.
    about: () => '',
    async count() {
      const now = await readStatuses()
      if (!now) return
      // Also while this page was open: then it is corrected, not filed once more.
      isRefused = isEither(now, REFUSED)
      if (isRefused) applicationId ||= String(now.apply_id)
      return Number(isEither(now, IN_REVIEW))
    },
    send(profile: Parameters<typeof writeRecord>[3] & { choice: Choice }) {
      const application = {
        list: [writeRecord(applicationId, type, applicant, profile)],
        tags: tagsOf(profile.choice, allFields()),
        skill_title: type === COUNSELLOR ? storage.get('appay_b_info')?.skill : [],
        label_sq: [],
        label_gx: [],
      }
      isCorrection = isRefused
      return isCorrection ? api.POSTAPPAYLIUPDATE(application) : api.POSTAPPAYLISTENERV(application)
    },
  })

  const form = useForm({
    fields: {
      headimg,
      city: '',
      education: '',
      education_img: education.paths,
      app_comment_img: review.paths,
      choice: [] as Choice,
      ownFields,
      introduction: '',
      proof_img: proofs.paths,
    },
    draft: stepDrafts.profile,
    tellsUploads: true,
    async read() {
      const [person, all, application] = await Promise.all([
        api.POSTLISTENERLISTCOOT({}, Person),
        api.POSTGETTAGCATELIST({}, [Field]),
        readApplication(Sent),
      ])
      if (!person?.data?.user || !all?.data || !application) return
      const { introduction, ...told } = person.data.user
      applicant = told
      offered.value = all.data
      statuses = application.statuses
      const { sent } = application
      applicationId = sent?.id ?? ''
      if (!sent) return { introduction }

      const { tags, ownFields: added } = joinOwn(sent.tags ?? [], all.data)
      return {
        city: sent.city,
        education: sent.education,
        introduction: sent.introduction,
        headimg: listOf(sent.headimg),
        education_img: listOf(sent.education_img),
        app_comment_img: listOf(sent.app_comment_img),
        proof_img: toPaths(sent.proof_img),
        ownFields: added,
        choice: readChoice(tags, [...all.data, ...added.map(ownField)]),
      }
    },
    checks: (fields) => [
      [fields.headimg.length, 'headimg', INCOMPLETE],
      [fields.city, 'city', INCOMPLETE],
      [fields.education, 'education', INCOMPLETE],
      [tagsOf(fields.choice, allFields()).length, 'choice', INCOMPLETE],
      [fields.introduction, 'introduction', INCOMPLETE],
    ],
    mayGo: () => hasAllSteps() && isFree(),
    send: apply,
    async onTaken() {
      endSteps(isCorrection)
      await leave(0, () => pages.relaunch('pages/module_my/appay_res'))
    },
  })

  const picker = useFieldPicker(form.fields, {
    fields: allFields,
    add(name) {
      ownFields.value = [...ownFields.value, { id: nextId(allFields()), name }]
      return true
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

  return { form, head, tiles: { education: education.tiles, review: review.tiles, proofs: proofs.tiles }, picker }
}
