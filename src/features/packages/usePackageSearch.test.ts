import { expect, test } from 'vitest'
import { fakeService, openPageWith, paths, settled, told } from '@/common/testing'
import { systemBack } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { usePackageSearch } from './usePackageSearch'

const SEARCH = 'teacher/Package/searchListV2'
const LENGTH = 25

async function openSearch() {
  const service = fakeService({
    [SEARCH]: ({ fields }) => {
      const start = (fields.page - 1) * 10
      const list = Array.from({ length: Math.min(10, LENGTH - start) }, (_, at) => ({ id: start + at + 1 }))
      return { data: { list, count: LENGTH } }
    },
  })
  const finder = await openPageWith('pages/module_utterance/search', usePackageSearch)
  return { finder, ...service }
}

test('ten words are remembered, the last one first, also when nothing was heard', async () => {
  const { finder, answers, asked } = await openSearch()
  await finder.search(' ')
  expect([told(), asked(SEARCH)]).toEqual(['请输入搜索关键字', []])
  answers[SEARCH] = () => new Response(null, { status: 502 })
  for (let word = 1; word <= 11; word++) await finder.search(`${word}`)
  await finder.search('11')
  expect(storage.get('package_search_key')).toEqual(['11', '11', '10', '9', '8', '7', '6', '5', '4', '3'])
  finder.forget()
  expect([finder.history, storage.get('package_search_key')]).toEqual([[], undefined])
})

test('later pages are for the word that was searched; back leads to the words, then away', async () => {
  const { finder, asked } = await openSearch()
  await finder.search('失眠')
  finder.text = '失'
  await finder.hits.more()
  await finder.hits.more()
  expect([finder.hits.items.length, finder.hits.state]).toEqual([LENGTH, 'end'])
  expect(asked(SEARCH).map(({ searchKey }) => searchKey)).toEqual(['失眠', '失眠', '失眠'])

  systemBack()
  expect([finder.showsHits, finder.text, paths().length]).toEqual([false, '失', 2])
  systemBack()
  await settled()
  expect(paths()).toEqual(['pages/home/home'])
})
