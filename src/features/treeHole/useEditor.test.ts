import { expect, test } from 'vitest'
import type { Reply } from '@/common/api/reply'
import { fakeService, openPageWith, settled, signIn, told } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useEditor } from './useEditor'

const EDITOR = 'pages/module_mind/release'
const categories = { data: [{ id: 1, title: '恋爱' }] }

test.each([
  [{ conten: '一个人的夜', type: 1 }, 'ready'],
  [{ conten: '一个人的夜' }, 'failed'],
])('of a post the service tells %j: its editor is %s', async (data, state) => {
  signIn()
  fakeService({ 'helps/HelpCate/index': categories, 'helps/Help/editDetail': { data } })
  const { form } = await openPageWith(EDITOR, useEditor, { query: { id: 3 } })
  await settled()
  expect(form.state).toBe(state)
})

test('whoever has gone on while their post was on its way learns that it waits for its review', async () => {
  signIn()
  let answer = (_: Partial<Reply>) => {}
  fakeService({
    'helps/HelpCate/index': categories,
    // It is their first post.
    'helps/Help/myHelpPage': { code: 0, msg: '暂无数据' },
    'helps/Help/create': () => new Promise((resolve) => (answer = resolve)),
  })
  const { form } = await openPageWith(EDITOR, useEditor)
  await settled()
  form.fields.conten = '夜里'
  form.submit()
  await settled()
  await pages.push('pages/module_mind/xieyi')
  answer({ data: { biao: 0 } })
  await settled()
  expect(told()).toBe('发布成功，我们会在24小时内完成审核')
})
