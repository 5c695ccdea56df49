import { ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { useForm } from '@/common/use/useForm'
import { PictureEntry, toPaths, usePictures } from '@/common/use/usePictures'
import { type Choice, readChoice, tagsOf } from '@/features/fields/choice'
import { Field } from '@/features/fields/field'
import { useFieldPicker } from '@/features/fields/useFieldPicker'
import { usePage } from '@/platform/pages/page'
import { joinOwn, nextId, type OwnField, ownField } from './ownFields'
import { readApplication, readKind } from './status'
import { INCOMPLETE, listOf, stepDrafts, useHandOver } from './steps'
import { usePortrait } from './usePortrait'
import { useSubmission } from './useSubmission'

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
  const type = readKind(usePage<'pages/module_my/appay_d'>().query.type)
  useHandOver('appay_b_info')
  useHandOver('appay_c_info')
  const { paths: headimg, portrait } = usePortrait()
  const education = usePictures(1)
  const review = usePictures(1)
  const proofs = usePictures(9)

  const offered = shallowRef<Field[]>([])
  const ownFields = ref<OwnField[]>([])
  const allFields = () => [...offered.value, ...ownFields.value.map(ownField)]
  const submission = useSubmission(type)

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
      if (!person?.data || !all?.data || !application) return
      const { introduction, ...applicant } = person.data.user ?? { name: '', number: '', phone: '', introduction: '' }
      const { sent, statuses } = application
      submission.begin({ applicant, statuses, id: sent?.id ?? '' })
      offered.value = all.data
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
    mayGo: submission.mayGo,
    send: ({ choice, ...profile }) => submission.apply({ ...profile, tags: tagsOf(choice, allFields()) }),
    onTaken: submission.end,
  })

  const picker = useFieldPicker(form.fields, {
    fields: allFields,
    add(name) {
      ownFields.value = [...ownFields.value, { id: nextId(allFields()), name }]
      return true
    },
  })

  return { form, portrait, tiles: { education: education.tiles, review: review.tiles, proofs: proofs.tiles }, picker }
}
