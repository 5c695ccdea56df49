import { expect, test } from 'vitest'
import { type Component, h } from 'vue'
import type { PagePath } from '@/common/routes'
import { fakeService, openPageWith, settled, signIn } from '@/common/testing'
import { pageAddress, type Query } from '@/platform/pages/address'
import { askForFirstPage } from './firstQuestions'
import Home from './pages/home/home.vue'
import Mind from './pages/mind/mind.vue'
import Personal from './pages/module_my/personal.vue'
import Utterance from './pages/utterance/utterance.vue'

test.each<[PagePath, Component, number, Query?]>([
  ['pages/home/home', Home, 1],
  ['pages/mind/mind', Mind, 2],
  ['pages/module_my/personal', Personal, 2, { id: 27, auth: 1 }],
  ['pages/utterance/utterance', Utterance, 1],
])('what the start has asked for %s, the page does not ask again', async (path, page, count, query) => {
  signIn()
  const { sent } = fakeService({
    'helps/HelpCate/index': { data: [{ id: 1, title: '全部' }] },
    'user/User/getV3TeacherList': { data: [] },
  })
  await askForFirstPage(pageAddress(path, query))
  const early = sent.map((request) => request.path)
  await openPageWith(path, () => {}, { query, draw: () => h(page) })
  await settled(50)

  expect(early).toHaveLength(count)
  expect(sent.filter((request) => early.includes(request.path))).toHaveLength(count)
})
