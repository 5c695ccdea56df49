import { expect, test } from 'vitest'
import { fakeService, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { useResults } from './useResults'
import { useSearch } from './useSearch'

const SUGGEST = 'search/Search/getIndexSearchAssociationV3'
const FIND = 'search/Search/getIndexTeacherSearchV3'
const REMEMBER = 'search/SearchHistory/create'

test('only Chinese characters and digits are searched for, and only the answer to the newest text is shown', async () => {
  signIn()
  let answerSlowly = () => {}
  const { asked } = fakeService({
    [SUGGEST]: async ({ fields }) => {
      if (fields.content === '失') await new Promise<void>((resolve) => (answerSlowly = resolve))
      return {
        data: [{ id: fields.content.length, name: fields.content, skill_title: [{ title: '甲' }, { title: '乙' }] }],
      }
    },
  })
  const finder = await openPageWith('pages/module_home/search', useSearch)
  finder.text = 'EAP'
  await settled()
  expect([finder.text, told(), asked(SUGGEST)]).toEqual(['', '仅支持输入中文或数字', []])

  finder.text = '失'
  await settled()
  finder.text = '失眠'
  await settled()
  answerSlowly()
  await settled()
  expect(finder.matches).toMatchObject([{ name: '失眠', skill_title_text: '甲/乙' }])

  finder.search('EAP 关怀')
  await settled()
  expect([finder.text, paths().at(-1)]).toEqual(['关怀', 'pages/module_home/search'])
  finder.search('失眠')
  await settled()
  expect([asked(REMEMBER), paths().at(-1)]).toEqual([[{ content: '失眠' }], 'pages/module_home/search_res'])
})

test('the results stay those of the last search while another word is typed, behind a short page too', async () => {
  const rows = (from: number, length: number) => Array.from({ length }, (_, at) => ({ id: from + at, name: '师' }))
  const { asked } = fakeService({
    [FIND]: ({ fields }) => ({ data: { list: fields.page === 1 ? rows(1, 9) : rows(11, 3), count: 13 } }),
  })
  const results = await openPageWith('pages/module_home/search_res', useResults, { query: { key: '失眠' } })
  await results.list.more()
  results.text = '失恋'
  await results.list.more()
  expect([results.list.items.length, results.list.state, results.count]).toEqual([12, 'end', 13])
  expect(asked(FIND).map(({ content, page }) => [content, page])).toEqual([
    ['失眠', 1],
    ['失眠', 2],
  ])
  results.search()
  expect([results.searched, results.list.state, asked(REMEMBER)]).toEqual(['失恋', 'idle', []])
})
