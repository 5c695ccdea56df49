import type { Check } from '@/common/use/useForm'
import type { Fields } from './material'

const TOO_CHEAP = '套餐价格设定不能低于1元/分钟！'
const TOO_DEAR = '套餐价格设定不能高于10万元'
const HIGHEST_PRICE = 100_000

const isWithin = (value: number, least: number, most: number) =>
  Number.isInteger(value) && value >= least && value <= most

interface NumberRow {
  title: string
  /** Beside the number. */
  unit: string
  /** What its dialog asks for. */
  prompt: string
  /** Why it does not take a number. */
  faultOf(value: number, fields: Fields): string | false
}

/** The numbers of a package, each with a dialog of its own. */
export const numberRows = {
  time: {
    title: '服务时长',
    unit: '分钟',
    prompt: '请输入时长（分钟），时长不低于60分钟',
    faultOf: (value) => !isWithin(value, 60, 3360) && '服务时长必须在60到3360之间的整数！',
  },
  price: {
    title: '套餐价格',
    unit: '',
    prompt: '请输入价格（元），价格不低于1元/分钟',
    faultOf: (value, { time }) => (value < Number(time) && TOO_CHEAP) || (value > HIGHEST_PRICE && TOO_DEAR),
  },
  num: {
    title: '起购次数',
    unit: '',
    prompt: '请输入起购次数，次数不低于1次',
    faultOf: (value) => !isWithin(value, 1, 5) && '起购次数必须在1到5之间的整数！',
  },
} satisfies Record<string, NumberRow>
export type NumberName = keyof typeof numberRows

/** A 0 is a value, too. */
const has = (value: number | string) => value !== ''
const wholeOf = (value: number | string) => Number.parseInt(String(value), 10)

export const listChecks = (
  { logo, title, info, time, num, price, sort_id, type }: Fields,
  /** Some packages have no category, and where there are no covers none can be chosen. */
  { hasCategory, hasCovers }: { hasCategory: boolean; hasCovers: boolean },
): Check<keyof Fields>[] => [
  [logo || !hasCovers, 'logo', '请上传封面'],
  [title, 'title', '请输入套餐的名称'],
  [info, 'info', '请输入套餐简介'],
  [has(time), 'time', '请输入服务时长'],
  [has(num), 'num', '请输入起购次数'],
  [has(price), 'price', '请输入套餐价格'],
  [has(sort_id) || !hasCategory, 'sort_id', '请选择套餐分类'],
  [type, 'type', '请输入服务内容'],
  [Number(price) >= wholeOf(time), 'price', TOO_CHEAP],
  [Number(price) <= HIGHEST_PRICE, 'price', TOO_DEAR],
  [wholeOf(num) >= 1, 'num', '起购次数还没填哦'],
]
