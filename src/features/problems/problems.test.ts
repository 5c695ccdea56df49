import { beforeEach, expect, test } from 'vitest'
import { confirm, fakeService, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { dialog } from '@/platform/messages'
import { systemBack } from '@/platform/pages/stack'
import { type Choice, shownIn, tagsOf, toggleProblem, toggleTopic } from './choice'
import { useExpectation } from './useExpectation'

const UPDATE = 'user/UserTag/setUpdateTagQuestion'
const topics = [1, 2, 3, 4, 5, 6].map((id) => ({
  id,
  name: `话题${id}`,
  parent_id: 0,
  sort: 0,
  is_system: 1,
  children: [1, 2, 3, 4].map((place) => {
    const child = id * 10 + place
    return { id: child, name: `问题${child}`, parent_id: id, sort: 0, is_system: 1 }
  }),
}))

/** Below ten it is a topic. A tap that is refused gives nothing. */
const tapAll = (...ids: number[]) =>
  ids.reduce<Choice | undefined>(
    (choice, id) => choice && (id < 10 ? toggleTopic(choice, id) : toggleProblem(choice, Math.trunc(id / 10), id)),
    [],
  )

test.each([
  ['a sixth topic', [1, 2, 3, 4, 5, 6], undefined],
  ['a problem of one of five topics', [1, 2, 3, 4, 5, 31], [31, 1, 2, 4, 5]],
  ['a first problem of a topic that counts already', [21, 22, 23, 24, 1, 11], [11, 21, 22, 23, 24]],
  ['a second one there', [21, 22, 23, 24, 1, 11, 12], undefined],
  ['a topic that goes with its problems', [5, 21, 22, 2], [5]],
  ['a topic that stays without its last problem', [31, 31, 2], [3, 2]],
  ['problems by the order of their topics', [42, 6, 41, 12], [12, 42, 41, 6]],
])('%s: %j', (_, taps, shown) => {
  const choice = tapAll(...taps)
  expect(choice && shownIn(choice, topics).map(({ id }) => id)).toEqual(shown)
})

test('each topic is sent before its problems', () => {
  const tags = tagsOf(tapAll(22, 4, 21) ?? [], topics)
  expect(tags.map(({ id, sort }) => [id, sort])).toEqual([
    [2, 1],
    [22, 1],
    [21, 2],
    [4, 2],
  ])
  expect(tags[0]).toHaveProperty('children', [])
})

beforeEach(() => signIn())

async function open(
  kept: object = { data: { question: '睡不着', tags: [{ id: 2, children: [{ id: 21 }] }, { id: 4 }] } },
) {
  const service = fakeService({ 'user/Tag/getTagCateList': { data: topics }, 'user/UserTag/editTagQuestion': kept })
  const problems = await openPageWith('pages/module_home/expectation', useExpectation)
  await settled()
  return { problems, ...service }
}

test('whoever leaves a changed choice is asked to save it; other words alone are kept without a question', async () => {
  const { problems, asked } = await open()
  expect(problems.shown.map(({ name }) => name)).toEqual(['问题21', '话题4'])
  problems.form.fields.question = '还是睡不着'
  problems.toggleTopic(4)
  systemBack()
  expect(dialog.value).toMatchObject({ content: '您选择期望解决问题有进行修改，未进行保存，是否进行保存？' })
  confirm()
  await settled()
  expect([asked(UPDATE), told()]).toMatchObject([
    [{ question: '还是睡不着', tag: [{ id: 2 }, { id: 21 }] }],
    '保存成功',
  ])

  const again = await open()
  again.problems.form.fields.question = '好多了'
  systemBack()
  await settled()
  expect([dialog.value, paths()]).toEqual([undefined, ['pages/home/home']])
  expect((await open()).problems.form.fields.question).toBe('好多了')
})

test('what is not offered any more takes no place and is no change', async () => {
  const gone = [7, 8, 9].map((id) => ({ id }))
  const kept = { data: { question: '', tags: [...gone, { id: 1 }] } }
  await open(kept)
  systemBack()
  expect(dialog.value).toBeUndefined()

  const { problems } = await open(kept)
  for (const id of [2, 3, 4, 5]) problems.toggleTopic(id)
  expect(problems.shown.map(({ id }) => id)).toEqual([1, 2, 3, 4, 5])
})

test('what could not be read cannot be saved', async () => {
  const { problems, asked } = await open(new Response('', { status: 502 }))
  expect(problems.form.state).toBe('failed')
  await problems.form.submit()
  expect(asked(UPDATE)).toEqual([])
})
