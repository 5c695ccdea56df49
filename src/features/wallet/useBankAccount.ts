import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { showToast } from '@/platform/messages'

const Account = shape({ name: 'text', bank: 'text', whereltls: 'text', iccid: 'text', id_card: 'text' })
type Account = Shaped<typeof Account>

export const accountFields = [
  { name: 'name', label: '姓名', hint: '请输入您的姓名' },
  { name: 'bank', label: '银行', hint: '请输入银行名称' },
  { name: 'whereltls', label: '开户支行', hint: '请输入开户支行名称' },
  { name: 'iccid', label: '卡号', hint: '请输入银行卡号' },
  { name: 'reiccid', label: '再次确认', hint: '请再次输入银行卡号' },
  { name: 'id_card', label: '身份证号码', hint: '请输入您的身份证号码' },
] as const

/** People copy card numbers with gaps, and type them so. */
export const joinDigits = (number: string) => number.replace(/[\s,，]/g, '')

/** Where a listener's withdrawals go. */
export function useBankAccount() {
  const leaveLater = useLeaveLater()
  let saved: Partial<Account> = {}

  const form = useForm({
    fields: { name: '', bank: '', whereltls: '', iccid: '', reiccid: '', id_card: '' },
    draft: 'settlement',
    async read() {
      const reply = await api.POSTUSERSETTLEMENTINFO({}, { find: Account })
      if (!reply?.data) return
      saved = reply.data.find ?? {}
      return { ...saved, reiccid: saved.iccid }
    },
    checks: (fields) => [
      ...accountFields.map(({ name, hint }): [unknown, typeof name, string] => [fields[name], name, hint]),
      [joinDigits(fields.iccid) === joinDigits(fields.reiccid), 'reiccid', '卡号与确认卡号不一致!'],
    ],
    mayGo() {
      if (isChanged(toAccount(form.fields))) return true
      showToast('信息未做修改，无需保存')
    },
    send: (fields) => api.POSTUSERADDSETTLEMENT(toAccount(fields)),
    async onTaken({ msg }) {
      showToast(msg, { icon: 'success' })
      await leaveLater()
    },
  })

  const isChanged = (account: Account) =>
    accountFields.some(({ name }) => name !== 'reiccid' && account[name].trim() !== (saved[name] ?? ''))

  return form
}

const toAccount = ({ reiccid: _, ...account }: Account & { reiccid: string }): Account => ({
  ...account,
  iccid: joinDigits(account.iccid),
})
