// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

// The first half shows that topics add up, while a choice of kind 2 without words replaces the one
// before.
test('topics and own labels are added; what people can ask for is chosen anew; words about a label stay until others come', () => {
  const service = ask()
  const add = (label_id: string, texts: string[], content = '') =>
    service(28, 'user/UserLabel/addTopic', { label_id, label_name: texts.map((text) => ({ text })), content }).code
  const held = (kind: string) =>
    service(28, 'user/UserLabel/getMyLabel').data[kind].map((label: { text: string }) => label.text)

  add('1', ['失恋分手'])
  add('1', ['深夜失眠'])
  // Words make this an addition and not a whole new choice.
  expect(add('2', ['陪你散步'], '边走边说')).toBe(1)
  add('2', ['聆听者', '陪你散步'])
  add('2', ['聆听者'])
  expect([held('topic'), held('appeal')]).toEqual([['失恋分手', '深夜失眠'], ['聆听者']])
  // An empty text is refused, and so are three labels where kind 3 holds two.
  expect([add('3', ['']), add('3', ['一', '二', '三'])]).toEqual([0, 0])

  const live = (texts: string[], way: string) =>
    service(28, 'teacher/Setup/addExperience', { label_name: texts.map((text) => ({ text })), way })
  live(['校园经历'], '转过三次学')
  // One label is new, so the words go to it and the older one keeps its own. The empty words after
  // that change neither.
  live(['校园经历', '成长经历'], '一个人长大')
  live(['校园经历', '成长经历'], '')
  expect(service(28, 'teacher/Setup/getUserInfo').data.user_label).toMatchObject([
    { text: '校园经历', raction: '转过三次学' },
    { text: '成长经历', raction: '一个人长大' },
  ])
})
