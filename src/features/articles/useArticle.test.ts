import { expect, test } from 'vitest'
import { confirm, fakeService, openPageWith, paths, settled, signIn } from '@/common/testing'
import { useArticle } from './useArticle'

const DETAIL = 'index/Article/detail'
const READ = 'index/Article/getRead'
const COLLECT = 'index/Article/collection'

test('an article that did not come counts no read, and is asked for again', async () => {
  const { answers, asked } = fakeService({ [DETAIL]: () => new Response(null, { status: 502 }) })
  const reader = await openPageWith('pages/module_home/content', useArticle, { query: { id: '3' } })
  await settled()
  expect([reader.state, asked(READ)]).toEqual(['failed', []])
  Object.assign(answers, { [DETAIL]: { data: { id: 3, title: '睡不着', reading: 5 } }, [READ]: { data: { sum: 6 } } })
  await reader.load()
  await settled()
  expect([reader.state, reader.info?.reading]).toEqual(['ready', 6])
})

test('collecting needs a log-in; giving it up again a yes', async () => {
  const { asked } = fakeService({ [DETAIL]: { data: { id: 3, title: '睡不着' } } })
  const reader = await openPageWith('pages/module_home/content', useArticle, { query: { id: '3' } })
  await settled()
  await reader.collect()
  await settled()
  expect([asked(COLLECT), paths().at(-1)]).toEqual([[], 'pages/login/login'])

  signIn()
  await reader.collect()
  expect(reader.info?.falg).toBe(true)
  const giveUp = reader.collect()
  await settled()
  confirm()
  await giveUp
  expect([reader.info?.falg, asked(COLLECT).map(({ type }) => type)]).toEqual([false, [1, 2]])
})
