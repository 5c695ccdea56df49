import { type Shaped, shape } from '@/common/api/shape'

export const SalesFigures = shape({
  total_sales: 'value',
  yesterday_sales: 'value',
  free_call_total: 'value',
  free_call: 'value',
  rate_thirty: 'value',
  seven_rate: 'value',
  thirty_rate: 'value',
  rep_rate: 'value',
  rep_money: 'value',
})
export type SalesFigures = Shaped<typeof SalesFigures>

interface Group {
  title: string
  /** What the figures mean. */
  rule: { title: string; content: string }
  tiles: { label: string; figure: keyof SalesFigures; isRate?: boolean }[]
}

/** The explanations have their own line breaks. */
export const groups: Group[] = [
  {
    title: '销量（单）',
    rule: {
      title: '销量说明',
      content: '销量是指你的所有订单中减去退款的\n订单。销量的高低是倾听师服务质量\n的体现之一。',
    },
    tiles: [
      { label: '历史总销量', figure: 'total_sales' },
      { label: '昨日销量', figure: 'yesterday_sales' },
    ],
  },
  {
    title: '免费通话订单量（分钟）',
    rule: {
      title: '免费通话订单量说明',
      content: '免费通话订单是指5分钟免费通话，及时\n响应用户免费通话能很好的提高用户的\n下单积极性。',
    },
    tiles: [
      { label: '免费分钟数', figure: 'free_call_total' },
      { label: '服务完成量', figure: 'free_call' },
      { label: '近30天\n服务完成率', figure: 'rate_thirty', isRate: true },
    ],
  },
  {
    title: '免费通话下单率',
    rule: {
      title: '免费通话下单率说明',
      content:
        '免费通话下单率是指下过免费通话单的\n倾诉者中，“二次下单人数所占的比例”。\n提高每日免费聊天的回复积极性跟有效\n性对于用户下单有很大的帮助哦！',
    },
    tiles: [
      { label: '近7日', figure: 'seven_rate', isRate: true },
      { label: '近30日', figure: 'thirty_rate', isRate: true },
    ],
  },
  {
    title: '免费通话复购率',
    rule: {
      title: '免费通话复购率说明',
      content:
        '免费通话复购率是指下免费单用户中二\n次下单的人数比例，提升自己的服务态\n度以及专业能力可促进用户的复购率。\n复购率是服务质量的直观体现之一。',
    },
    tiles: [
      { label: '昨日', figure: 'rep_rate', isRate: true },
      { label: '昨日复购金额', figure: 'rep_money' },
    ],
  },
]
