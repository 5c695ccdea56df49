import { expect, test } from 'vitest'
import { openStill, paths, settled, signIn, told } from '@/common/testing'
import { useNote } from './useNote'

const READ = 'im/Chat/noteList'
const SAVE = 'user/UserNote/create'
const NOTE = 'pages/module_utterance/note'
const query = { fid: 27, mark_id: 903 }

test('a note that could not be read is not replaced; afterwards it is saved as it was written', async () => {
  signIn()
  const { page: form, answers, asked } = await openStill(NOTE, useNote, { [READ]: { code: 0 } }, query)
  await settled()
  await form.submit()
  expect([form.state, asked(SAVE)]).toEqual(['failed', []])

  answers[READ] = { data: { title: '知夏&#127769;', depict: '爱喝茶' } }
  await form.load()
  expect(form.fields).toEqual({ title: '知夏🌙', depict: '爱喝茶' })
  form.fields.title = ' 小林 '
  form.submit()
  await settled(900)
  expect([asked(SAVE), told(), paths().at(-1)]).toEqual([
    [{ fid: '27', title: '小林', depict: '爱喝茶' }],
    '保存成功',
    NOTE,
  ])
  await settled(200)
  expect(paths()).not.toContain(NOTE)
})

test.each([
  ['an answer without a note is an empty one', query, [{ fid: '27', title: '', depict: '' }], '保存成功'],
  ['nobody can be named without an id', {}, [], '参数错误'],
])('%s', async (_, query, saved, words) => {
  signIn()
  const { page: form, asked } = await openStill(NOTE, useNote, { [READ]: { data: null } }, query)
  await settled()
  form.submit()
  await settled(100)
  expect([asked(SAVE), told()]).toEqual([saved, words])
})
