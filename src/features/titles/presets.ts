import type { Title } from '@/common/applicationSteps'

const names = [
  '二级心理咨询师',
  '三级心理咨询师',
  '心理咨询师(中级)',
  '二级婚姻家庭咨询师',
  '三级婚姻家庭咨询师',
  '婚姻家庭咨询师(中级)',
  '心理学本科',
  '心理学博士',
  '心理学硕士',
  '职业规划师',
  '二级健康管理师',
  '三级健康管理师',
  '心理咨询师',
  '社会心理服务',
]

export const presets: Title[] = names.map((title, index) => ({
  id: index + 1,
  title,
  index,
  is_auth: 0,
  active: false,
}))
