export const sortEntries: SortEntry[] = [
  { val: 0, text: '综合排序' },
  { val: 2, text: '咨询人数' },
  { val: 1, text: '好评率' },
  { val: 3, text: '回头客数' },
]

/** The last one is a topic, the others are properties of a listener. */
export const chipTexts = ['现在有空', '回头客多', '优惠套餐', '婚姻恋爱']
export const TOPIC_CHIP = 3

export interface SortEntry {
  val: number
  text: string
}

export interface Group {
  /** The member of the form that it writes. */
  code: string
  title: string
  /** The first one is chosen at the start, unless the group can stay without a choice. */
  options: { val: string | number; text: string }[]
  isOptional?: boolean
}

export interface FilterTables {
  sorts: SortEntry[]
  groups: Group[]
}

/** What the screen panel offers. Topics are not drawn there; another page may have chosen one. */
const screenGroups: Group[] = [
  {
    code: 'label',
    title: '话题分类',
    options: texts(
      '全部',
      '婚姻恋爱',
      '学业职场',
      '亲子教育',
      '情绪压力',
      '家庭困扰',
      '心理倾诉',
      '人际关系',
      '两性心理',
      '情绪疏导',
    ),
  },
  { code: 'confide', title: '倾诉/咨询', options: texts('不限', '心理咨询', '倾诉聊天') },
  {
    code: 'service_type',
    title: '咨询方式',
    options: ['不限', '图文', '语音', '视频'].map((text, val) => ({ val, text })),
  },
  { code: 'sex', title: '性别', options: [any(), { val: '1', text: '男' }, { val: '2', text: '女' }] },
  {
    code: 'age',
    title: '年龄',
    options: [any(), ...texts('27岁以下', '27-38岁', '38-48岁', '48-58岁', '58-68岁')],
  },
  {
    code: 'familyl',
    title: '家庭',
    options: [any(), ...texts('单身', '有对象', '已婚', '有孩已婚', '离异', '离异有孩')],
  },
  { code: 'other', title: '其他', options: texts('不限', '现在有空', '优惠套餐') },
]

export const usualTables: FilterTables = { sorts: sortEntries, groups: screenGroups }

export function texts(...all: string[]) {
  return all.map((text) => ({ val: text, text }))
}

export function any() {
  return { val: '', text: '不限' }
}
