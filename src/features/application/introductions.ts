import { COUNSELLOR, type Kind, LISTENER } from './status'

interface Introduction {
  title: string
  name: string
  what: string
  conditions: string[]
  agreement: { title: string; id: number }
}

export const introductions: Record<Kind, Introduction> = {
  [LISTENER]: {
    title: '申请倾听师',
    name: '倾听师',
    what: '随着现代社会日益增长的压力和烦恼，很多人存在焦虑抑郁的情绪，相对于专业的心理咨询，人们更渴望有一个即时的倾诉入口，能够随时随地的吐露心声，倾听师通过自己丰富的人生经验和过往阅历，帮助求助者疏导内心的情绪。',
    conditions: [
      '1、有较好的表达以及逻辑能力，普通话较好；',
      '2、责任心强，有助人为乐的精神；',
      '3、人生阅历丰富，善于倾听他人心声，有耐心。',
    ],
    agreement: { title: '《Velqa倾听师协议》', id: 38 },
  },
  [COUNSELLOR]: {
    title: '申请咨询师',
    name: '咨询师',
    what: '咨询师通过自己的专业技能，帮助求助者在心理健康、恋爱情感、婚姻家庭、亲子教育、人际关系、法律咨询、个人发展、同性心理等方面，分析困扰、梳理思路、给予启发、排优解惑。',
    conditions: [
      '具备相关专业技能证书：如心理咨询师证、婚姻家庭咨询师证、心理学专业毕业证书、健康管理师证、律师证、职业规划师证、其他专业技能证书等。',
    ],
    agreement: { title: '《Velqa咨询师协议》', id: 39 },
  },
}
