import { api } from '@/common/api'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { usePictures } from '@/common/use/usePictures'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { educations, families } from './otherInfo'
import { readProfile } from './profile'

const EDUCATION = 2

/** One of two things about a listener: their family, or their education with its certificate. */
export function useOtherInfo() {
  const { type } = usePage<'pages/module_my/otheruserinfo'>().query
  const isEducation = Number(type) === EDUCATION
  const leaveLater = useLeaveLater()
  const { paths, tiles } = usePictures(1)

  const form = useForm({
    fields: { familysituation: '', position: '', education_img: paths },
    draft: isEducation ? 'education' : 'family',
    subject: isEducation ? '学历' : '婚姻状况',
    async read() {
      const profile = await (isEducation ? readProfile('position', 'education_img') : readProfile('familysituation'))
      if (!profile) return
      const { familysituation = '', position = '', education_img } = profile
      return { familysituation, position, education_img: education_img ? [education_img] : [] }
    },
    send: ({ familysituation, position, education_img }) =>
      isEducation
        ? api.POSTPOSITION({ position, education_img: education_img[0] ?? '' })
        : api.POSTFAMILYSITUATION({ familysituation }),
    async onTaken() {
      showToast('保存成功', { icon: 'success' })
      await leaveLater()
    },
  })

  return {
    form,
    tiles,
    isEducation,
    title: type ? (isEducation ? '学历' : '婚姻状况') : undefined,
    field: isEducation ? ('position' as const) : ('familysituation' as const),
    choices: isEducation ? educations : families,
  }
}
