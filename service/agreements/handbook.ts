import { LINE_BREAK } from './texts'

interface Article {
  title: string
  opening: string
  sections: [title: string, text: string, note?: string][]
  cases?: { user: string; reason: string; way: string }[]
}

/** What a listener should know. The first and the third category are about money. */
const categories: { name: string; articles: Article[] }[] = [
  {
    name: '价格与结算',
    articles: [
      {
        title: '怎样给自己定一个合适的价格',
        opening: '价格不是能力的标签，是您和来访者之间的约定。',
        sections: [
          ['从低一点开始', `前十单建议每分钟1到2元。${LINE_BREAK}有了评价以后，再慢慢往上调。`],
          ['每月两次', '每月可以修改2次价格，通过审核后生效。', '审核期间，用户看到的仍是原来的价格。'],
        ],
      },
    ],
  },
  {
    name: '接单须知',
    articles: [
      {
        title: '第一次接单前，请准备这些',
        opening: '安静的房间、充好电的手机、一杯水。还有，一颗不着急的心。',
        sections: [
          ['环境', '请在独处的空间里接听，佩戴耳机。来访者的话，只有您能听见。'],
          ['网络', `通话前检查网络。${LINE_BREAK}如果中断，请在五分钟内主动联系对方。`],
          ['接单状态', '不方便时，请把状态改为“休息中”，或设置休息时间。'],
        ],
      },
      {
        title: '对方沉默的时候',
        opening: '沉默不是空白。很多重要的话，是在沉默之后说出来的。',
        sections: [['等一等', '先在心里数到十。您可以轻声说：“我在，不着急。”']],
      },
    ],
  },
  {
    name: '提现说明',
    articles: [
      {
        title: '收益什么时候可以提现',
        opening: '订单完成后，收益从“待结算”变为“可提现”。',
        sections: [['到账时间', '提现申请通过后，一般在三个工作日内到账。']],
      },
    ],
  },
  {
    name: '倾听技巧',
    articles: [
      {
        title: '先听见情绪，再谈办法',
        opening: '深夜来的人，多半不缺道理，缺一个愿意听完的人。',
        sections: [
          ['说出您听见的', '“听起来，这件事让你很委屈。”一句话，对方就知道自己被听见了。'],
          ['少问为什么', '“为什么”常常像责备。换成“那时候发生了什么？”'],
        ],
      },
      {
        title: '遇到危机来电怎么办',
        opening: '当对方提到想要结束生命，请先稳住自己，也稳住对方。',
        sections: [
          [
            '马上做的三件事',
            `陪着，不挂断。${LINE_BREAK}问清楚对方在哪里、身边有谁。${LINE_BREAK}联系客服转介危机热线。`,
          ],
        ],
      },
    ],
  },
  {
    name: '违规公示',
    articles: [
      {
        title: '本月违规处理公示',
        opening: '守住边界，是对来访者、也是对自己的保护。',
        sections: [['处理原则', '私下交易、泄露隐私和言语攻击，一经核实立即处理。']],
        cases: [
          { user: '倾听师 李**', reason: '引导用户私下转账', way: '永久停止接单' },
          { user: '倾听师 周*', reason: '通话中言语不当', way: '暂停接单7天' },
        ],
      },
    ],
  },
]

/** Ids of categories end in two zeros: those of their articles follow. */
const idOf = (category: number, article = -1) => (category + 10) * 100 + article + 1

const toRow = ({ title }: Article, id: number) => ({
  id,
  img: `/uploads/handbook/${id}.png`,
  title,
  time: '2026-11-20',
})

export const index = () =>
  categories.map(({ name, articles }, place) => ({
    name,
    typeid: idOf(place),
    ...toRow(articles[0], idOf(place, 0)),
  }))

/** A category, or one of its articles. Their lists travel as JSON texts. */
export function readHandbook(id: number) {
  const place = Math.floor(id / 100) - 10
  const category = categories[place]
  if (!category) return
  const article = category.articles[(id % 100) - 1]
  if (!article) {
    const rows = category.articles.map((one, at) => toRow(one, idOf(place, at)))
    return { text: category.name, list: JSON.stringify(rows) }
  }
  const { title, opening, sections, cases } = article
  return {
    text: title,
    list: JSON.stringify([{ text: opening }]),
    listone: JSON.stringify(sections.map(([title, text, proptext = '']) => ({ title, centent: [{ text, proptext }] }))),
    userlist: cases ? JSON.stringify(cases) : '',
  }
}
