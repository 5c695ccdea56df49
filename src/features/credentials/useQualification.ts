import { api } from '@/common/api'
import { orArrived } from '@/common/api/success'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { usePictures } from '@/common/use/usePictures'
import { $user } from '@/common/user'
import { readProfile } from '@/features/profile/profile'
import { showToast } from '@/platform/messages'

const MOST_CERTIFICATES = 8

const readReview = async () => (await readProfile())?.staus_certificatel

/** Pictures that the service looks at and then shows on the listener's page. */
export function useQualification() {
  const leaveLater = useLeaveLater()
  const { paths, tiles } = usePictures(MOST_CERTIFICATES)

  const form = useForm({
    fields: { pictures: paths },
    draft: 'qualification',
    subject: '证书',
    tellsUploads: true,
    checks: ({ pictures }) => [[pictures.length, 'pictures', '请上传证书']],
    mayGo: () => $user.loginModal(),
    async send({ pictures }) {
      const record = Array.from({ length: MOST_CERTIFICATES }, (_, place) => [`img${place + 1}`, pictures[place] ?? ''])
      const before = await readReview()
      // Sent once more they would stand there twice. Only a review that has begun since tells that they have arrived.
      const hasArrived = async () => before === 0 && (await readReview()) === 1
      return orArrived(api.POSTADDPIC({ list: [Object.fromEntries(record)] }), hasArrived)
    },
    async onTaken({ msg }) {
      showToast(msg || '提交成功', { icon: 'success' })
      await leaveLater()
    },
  })
  return { form, tiles }
}
