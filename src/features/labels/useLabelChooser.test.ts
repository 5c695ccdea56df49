import { expect, test } from 'vitest'
import type { PagePath } from '@/common/routes'
import { fakeService, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { notice } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { useAppeals, useExperiences, useTopics } from './choosers'

const READ = 'user/UserLabel/read'
const offer = (held: number, count = 11) =>
  Array.from({ length: count }, (_, place) => ({ text: `标签${place}`, active: String(place < held) }))

async function open<Chooser>(path: PagePath, use: () => Chooser, held: number) {
  signIn()
  const service = fakeService({ [READ]: { data: offer(held) } })
  const opened = await openPageWith(path, use)
  await settled()
  return { ...service, opened }
}

test.each([
  { path: 'pages/module_my/topic', use: useTopics, marked: 0, most: 5, complaint: '最多只能选5个标签' },
  { path: 'pages/module_my/appeal', use: useAppeals, marked: 2, most: 5 },
  { path: 'pages/module_my/topiclabel', use: useExperiences, marked: 2, most: 9 },
] as const)('$path begins with $marked marks and takes $most', async ({ path, use, marked, most, complaint }) => {
  const { chooser } = (await open(path, use, 2)).opened
  expect(chooser.chosen).toHaveLength(marked)
  for (const text of chooser.offered) if (!chooser.chosen.includes(text)) chooser.choose([...chooser.chosen, text])
  expect([chooser.chosen.length, notice.value?.title]).toEqual([most, complaint])
})

test('topics go out in their own order, also none; what people can ask for only once it was touched', async () => {
  const topics = await open('pages/module_my/topic', useTopics, 2)
  topics.opened.chooser.choose(['标签3', '标签1'])
  topics.opened.save()
  await settled()
  expect(topics.asked('user/UserLabel/addTopic')).toEqual([
    { label_name: [{ text: '标签1' }, { text: '标签3' }], label_id: '1', content: '' },
  ])

  const { opened, asked } = await open('pages/module_my/appeal', useAppeals, 1)
  await opened.save()
  expect(asked('user/UserLabel/addTopic')).toEqual([])
  opened.chooser.choose([])
  await opened.save()
  expect(asked('user/UserLabel/addTopic')).toMatchObject([{ label_name: [], label_id: '2' }])
})

test('what is marked stays while a label is added on the way; the new one is marked as on opening', async () => {
  const { opened, answers } = await open('pages/module_my/topiclabel', useExperiences, 1)
  opened.words.way = '走过很远的路'
  opened.chooser.choose(['标签4', '标签2'])
  await pages.push('pages/module_my/custom')
  answers[READ] = { data: [...offer(1), { text: '夜班&#128564;', active: 'true' }] }
  await pages.back()
  await settled()
  expect(opened.chooser.chosen).toEqual(['标签4', '标签2', '夜班😴'])

  opened.chooser.choose([])
  await opened.save()
  expect([told(), opened.words.way, paths().at(-1)]).toEqual([
    '请选择标签',
    '走过很远的路',
    'pages/module_my/topiclabel',
  ])
})
