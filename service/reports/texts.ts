/** What a report can be about. The app treats safety, and what somebody only wants to see less of, in its own way. */
export const issues = [
  { id: 1, name: '辱骂、攻击或歧视', is_safety: 0, is_dislike: 0 },
  { id: 2, name: '骚扰或性暗示', is_safety: 0, is_dislike: 0 },
  { id: 3, name: '引导私下交易或索要联系方式', is_safety: 0, is_dislike: 0 },
  { id: 4, name: '诈骗或借钱', is_safety: 0, is_dislike: 0 },
  { id: 5, name: '泄露我的隐私', is_safety: 0, is_dislike: 0 },
  { id: 6, name: '冒充他人或虚假资质', is_safety: 0, is_dislike: 0 },
  { id: 7, name: '有人可能伤害自己或他人', is_safety: 1, is_dislike: 0 },
  { id: 8, name: '不想看到这类内容', is_safety: 0, is_dislike: 1 },
]

/**
 * Nests a question and its answer lines: `question('A', 'b', 'c')` gives `{ name: 'A', sub: [{
 * name: 'b' }, { name: 'c' }] }`.
 */
const question = (name: string, ...lines: string[]) => ({ name, sub: lines.map((line) => ({ name: line })) })

/**
 * Each step down has its own key: a heading holds `child`, a question holds `sub`. Limits such as
 * 24 hours or 3 withdrawals a day are plain text here, so they do not follow a change of the rule
 * itself.
 */
export const questions = [
  {
    name: '举报之后',
    child: [
      question('多久会有结果？', '我们会在24小时内受理，涉及人身安全的举报会立刻处理。', '结果会通过系统消息告诉你。'),
      question('对方会知道是我举报的吗？', '不会。我们不会向任何人透露举报人的身份。'),
      question('可以补充材料吗？', '受理中的举报可以随时补充文字、图片和聊天记录。'),
    ],
  },
  {
    name: '证据怎么选',
    child: [
      question('为什么要选聊天记录？', '原始聊天记录比截图更可信，我们可以更快做出判断。'),
      question('平台会看到哪些内容？', '只会查看你勾选的首条和末条之间的记录，用于评估这一次举报。'),
    ],
  },
  {
    name: '撤回与申诉',
    child: [
      question('可以撤回举报吗？', '受理中的举报可以撤回，每天最多3次。'),
      question('对结果不满意怎么办？', '你可以重新发起举报并补充新的材料，会由另一位同事复核。'),
    ],
  },
]
