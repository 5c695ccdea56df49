import { api } from '@/common/api'
import { leavePage } from '@/common/use/leavePage'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { toEntries, toPaths, usePictures } from '@/common/use/usePictures'
import { $user } from '@/common/user'
import { readProfile } from '@/features/profile/profile'
import { showToast } from '@/platform/messages'

const MOST_PROOFS = 9

/** What a listener tells of themselves, with pictures that prove it. */
export function useIntroduction() {
  const leaveLater = useLeaveLater()
  const { paths, tiles } = usePictures(MOST_PROOFS)

  const form = useForm({
    fields: { introduction: '', proof_img: paths },
    draft: 'listenerIntroduction',
    subject: '个人简介',
    tellsUploads: true,
    async read() {
      const profile = await readProfile('introduction')
      if (!profile?.proof_img) return
      return { introduction: profile.introduction ?? '', proof_img: toPaths(profile.proof_img) }
    },
    checks: ({ introduction }) => [[introduction, 'introduction', '请输入简介']],
    send: ({ introduction, proof_img }) => api.POSTINTRODUCTION({ proof_img: toEntries(proof_img), introduction }),
    async onTaken() {
      showToast('保存成功', { icon: 'success' })
      await leaveLater(leavePage, 1500)
    },
  })
  return { form, tiles }
}

/** The same in a few words, without any proof. */
export function useShortIntroduction() {
  const leaveLater = useLeaveLater()
  return useForm({
    fields: { introduction: '' },
    draft: 'shortIntroduction',
    subject: '个人简介',
    checks: ({ introduction }) => [[introduction, 'introduction', '请输入简介']],
    mayGo: () => $user.loginModal(),
    send: ({ introduction }) => api.POSTINTRODUCTION({ introduction }),
    onTaken: () => leaveLater(leavePage, 0),
  })
}
