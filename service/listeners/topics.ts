/** What people come to talk about. Topic 1 is also what the quick chip "婚姻恋爱" asks for. */
const subjects = {
  婚姻恋爱: [
    '失恋分手',
    '挽回感情',
    '暗恋表白',
    '异地恋',
    '夫妻沟通',
    '信任危机',
    '婚外情',
    '婚前焦虑',
    '离婚抉择',
    '催婚压力',
    '再婚家庭',
  ],
  学业职场: [
    '考研考公',
    '高考陪伴',
    '职场人际',
    '裸辞迷茫',
    '失业低谷',
    '加班倦怠',
    '转行选择',
    '创业压力',
    '新人适应',
  ],
  亲子教育: ['青春期叛逆', '孩子厌学', '产后情绪', '二胎平衡', '隔代教养', '单亲带娃', '沉迷手机', '陪写作业'],
  情绪压力: [
    '焦虑',
    '失眠',
    '情绪低落',
    '容易发火',
    '惊恐紧张',
    '反复内耗',
    '拖延自责',
    '压力过大',
    '莫名想哭',
    '长期疲惫',
  ],
  家庭困扰: ['原生家庭', '婆媳关系', '父母生病', '财产纠纷', '手足矛盾', '亲人离世', '赡养老人'],
  心理倾诉: ['深夜陪伴', '孤独', '无人可说', '生活琐事', '秘密树洞', '自我怀疑', '人生低谷'],
  人际关系: ['社交恐惧', '朋友疏远', '讨好型人格', '室友矛盾', '边界感', '被误解', '校园霸凌'],
  两性心理: ['亲密关系', '无性婚姻', '依恋模式', '性别困惑', '产后亲密', '安全感'],
  情绪疏导: ['压抑委屈', '愤怒释放', '哀伤陪伴', '自我接纳', '放下执念', '正念放松'],
} as const

type Topic = keyof typeof subjects
export type Concern = (typeof subjects)[Topic][number]

/** A topic's id stands for all of its subjects; a subject's id is its topic's id and its place. */
export const topics = Object.entries(subjects).map(([name, list], at) => ({
  id: at + 1,
  name: name as Topic,
  subjects: list.map((subject, place) => ({ id: (at + 1) * 100 + place + 1, name: subject as Concern })),
}))

/** A topic stands for itself, too: a listener may name no subject within it. */
const idsByName = new Map<string, number[]>()
const topicByName = new Map<string, Topic>()
for (const { id, name, subjects } of topics) {
  idsByName.set(name, [id])
  topicByName.set(name, name)
  for (const subject of subjects) {
    idsByName.set(subject.name, [subject.id, id])
    topicByName.set(subject.name, name)
  }
}

/** None for what listeners have added themselves. */
export const topicOf = (subject: string) => topicByName.get(subject)
/** The ids under which a subject is found: its own and its topic's. */
export const idsOf = (subject: string) => idsByName.get(subject) ?? []
