import { type Shaped, shape } from '@/common/api/shape'
import type { Check } from '@/common/use/useForm'
import { isMobileNumber } from '@/components/form/phone'

/** Whom an invoice names: 0 a company, 1 a person. */
export type Kind = 0 | 1
export const COMPANY = 0
export const kindOf = (value: unknown): Kind => (Number(value) === 1 ? 1 : COMPANY)
export const kinds = ['企业普通发票', '个人普通发票'] as const

const parts = ['name', 'taxpayer', 'address', 'contact', 'deposit_bank', 'account'] as const
/** What is written on an invoice. All of it is sent for both kinds. */
export type TitleText = Record<(typeof parts)[number], string>

export const noTitle: TitleText = { name: '', taxpayer: '', address: '', contact: '', deposit_bank: '', account: '' }

export const InvoiceTitle = shape({
  /** Who has no title yet gets an empty one. */
  id: 'id?',
  name: 'text',
  taxpayer: 'text',
  address: 'text',
  contact: 'text',
  deposit_bank: 'text',
  account: 'text',
  /** 1 for the default of its kind. */
  status: 'count',
})
export type InvoiceTitle = Shaped<typeof InvoiceTitle>

export const textOf = ({ name, taxpayer, address, contact, deposit_bank, account }: TitleText): TitleText => ({
  ...{ name, taxpayer, address, contact, deposit_bank, account },
})

export const isSameText = (one: TitleText, other: TitleText) => parts.every((part) => one[part] === other[part])

export interface Row {
  name: keyof TitleText
  label: string
  placeholder: string
  isNeeded?: boolean
  inputmode?: 'tel' | 'numeric'
}

const companyRows: Row[] = [
  { name: 'name', label: '公司名称', placeholder: '请输入公司名称', isNeeded: true },
  { name: 'taxpayer', label: '纳税人识别号', placeholder: '请输入识别号', isNeeded: true },
  { name: 'address', label: '公司地址', placeholder: '请输入公司地址' },
  { name: 'contact', label: '公司联系电话', placeholder: '请输入公司联系电话' },
  { name: 'deposit_bank', label: '公司开户行', placeholder: '请输入公司开户行' },
  { name: 'account', label: '公司开户账号', placeholder: '请输入公司开户账号', inputmode: 'numeric' },
]

/** Of a title that is kept. */
export const titleRows: Record<Kind, Row[]> = {
  0: companyRows,
  1: [
    { name: 'name', label: '名字', placeholder: '请输入名称', isNeeded: true },
    { name: 'contact', label: '电话', placeholder: '请输入联系电话', isNeeded: true, inputmode: 'tel' },
  ],
}

/** Of an application. */
export const buyerRows: Record<Kind, Row[]> = {
  0: companyRows,
  1: [
    { name: 'name', label: '名称', placeholder: '请输入姓名', isNeeded: true },
    { name: 'contact', label: '手机号码', placeholder: '请输入手机号码', isNeeded: true, inputmode: 'tel' },
  ],
}

const isLandline = (text: string) => /^0\d{2,3}-\d{7,8}$/.test(text)

/** What is missing is told before what is wrong. */
export function checkTitle(kind: Kind, { name, taxpayer, contact }: TitleText) {
  const checks: Record<'missing' | 'wrong', Check<keyof TitleText>[]> =
    kind === COMPANY
      ? {
          missing: [
            [name, 'name', '请输入公司名称'],
            [taxpayer, 'taxpayer', '请输入纳税人识别号'],
          ],
          wrong: [
            [!contact || isMobileNumber(contact) || isLandline(contact), 'contact', '请填写手机或者座机(带区号)'],
          ],
        }
      : {
          missing: [
            [name, 'name', '请输入名字'],
            [contact, 'contact', '请输入手机号码'],
          ],
          wrong: [[isMobileNumber(contact), 'contact', '请填写正确手机号']],
        }
  return checks
}
