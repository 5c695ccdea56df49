import { any, type FilterTables, texts, usualTables } from './filterTables'

const groupOf = (code: string) => usualTables.groups.filter((group) => group.code === code)

/** Orders and filters of the directory of low prices. Three of its orders are one for the service. */
export const cheapTables: FilterTables = {
  sorts: [
    { val: 0, text: '综合排序' },
    { val: 2, text: '低价优先' },
    { val: 2, text: '从业时长' },
    { val: 2, text: '咨询时长' },
    { val: 1, text: '好评人数' },
    { val: 3, text: '回头客数' },
  ],
  groups: [
    ...groupOf('label'),
    ...groupOf('service_type'),
    { code: 'sex', title: '咨询师性别', options: [any(), { val: '1', text: '男' }, { val: '2', text: '女' }] },
    {
      code: 'age',
      title: '年龄',
      options: [any(), ...['60', '70', '80', '90', '00'].map((val) => ({ val, text: `${val}后` }))],
    },
    {
      code: 'crowd',
      title: '擅长人群',
      isOptional: true,
      options: texts('儿童咨询', '青少年咨询', '成年人咨询', '老年人咨询', '伴侣咨询', '家庭咨询'),
    },
    {
      code: 'sect',
      title: '咨询流派',
      isOptional: true,
      options: texts('精神分析类', '行为疗法类', '人本主义类', '其他类'),
    },
    {
      code: 'city',
      title: '城市',
      isOptional: true,
      options: texts('上海', '北京', '广州', '重庆', '四川', '三亚'),
    },
    { code: 'ident', title: '反馈报告', isOptional: true, options: texts('提供反馈报告') },
  ],
}
