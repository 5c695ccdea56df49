import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { leavePage } from '@/common/use/leavePage'
import { type Check, useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { $user } from '@/common/user'
import { usePage } from '@/platform/pages/page'
import { toEntries } from './useLabelChooser'

export const LONGEST_DECLARATION = 30

interface Words {
  /** The label itself. */
  name: string
  /** What its listener says about it. */
  declaration: string
}

interface Options {
  /** What it is about, so that its draft is found again. */
  subject: string
  declaration?: string
  checks?(words: Words): Check<keyof Words>[]
  send(words: Words): Promise<Answer>
}

/** A few words about a label. Whoever has saved them is back at once. */
function useLabelForm({ subject, declaration = '', checks, send }: Options) {
  const leaveLater = useLeaveLater()
  return useForm({
    fields: { name: '', declaration },
    draft: `label_${subject}`,
    checks,
    mayGo: () => $user.loginModal(),
    send,
    onTaken: () => leaveLater(leavePage, 0),
  })
}

export type LabelForm = ReturnType<typeof useLabelForm>

export function useOwnLabel() {
  const { id = '' } = usePage<'pages/module_my/custom'>().query
  return useLabelForm({
    subject: `own${id}`,
    checks: ({ name, declaration }) => [
      [name, 'name', '请输入诉求名称'],
      [declaration, 'declaration', '请输入个性宣言'],
    ],
    send: ({ name, declaration }) =>
      api.POSTADDTOPIC({ label_name: toEntries([name]), label_id: id, content: declaration }),
  })
}

export const useOwnExperience = () =>
  useLabelForm({
    subject: 'experience',
    checks: ({ name }) => [[name, 'name', '请输入文字']],
    send: ({ name }) => api.POSTADDTOPIC({ label_name: toEntries([name]), label_id: '4', content: '' }),
  })

export function useDeclaration() {
  const { id = '', raction } = usePage<'pages/module_my/custom'>().query
  return useLabelForm({
    subject: id,
    declaration: raction,
    send: ({ declaration }) => api.POSTDECLARATION({ id, desc: declaration }),
  })
}
