import { expect, test, vi } from 'vitest'
import { usePagedList } from './usePagedList'

interface Row {
  id: number
}
type Answer = { list: Row[]; hasMore: boolean } | undefined

/** A list whose replies arrive when the test says so. */
function openList() {
  const asked: { page: number; answer: (ids: number[] | 'nothing', hasMore?: boolean) => Promise<void> }[] = []
  const list = usePagedList<Row>({
    load: (page) =>
      new Promise<Answer>((resolve) => {
        asked.push({
          page,
          answer(ids, hasMore = true) {
            resolve(ids === 'nothing' ? undefined : { list: ids.map((id) => ({ id })), hasMore })
            return new Promise((done) => setTimeout(done))
          },
        })
      }),
    key: ({ id }) => id,
  })
  return { list, asked, shown: () => list.items.value.map(({ id }) => id) }
}

test('pages follow each other, one request at a time, and entries that moved between two pages stand once', async () => {
  const { list, asked, shown } = openList()
  list.refresh()
  list.more()
  list.more()
  expect(asked.map(({ page }) => page)).toEqual([1])

  await asked[0].answer([1, 2, 3])
  list.more()
  await asked[1].answer([3, 4, 4], false)
  list.more()

  expect(asked.map(({ page }) => page)).toEqual([1, 2])
  expect(shown()).toEqual([1, 2, 3, 4])
  expect(list.state.value).toBe('end')
})

test('a page that did not come is asked for again, and what is shown stays', async () => {
  const { list, asked, shown } = openList()
  list.refresh()
  await asked[0].answer([1])
  list.more()
  await asked[1].answer('nothing')
  expect([list.state.value, shown()]).toEqual(['failed', [1]])

  list.more()
  await asked[2].answer([2])
  expect(asked.map(({ page }) => page)).toEqual([1, 2, 2])
  expect(shown()).toEqual([1, 2])
})

test('replies to an older filter are dropped, whether they come before or after the new ones', async () => {
  const { list, asked, shown } = openList()
  list.refresh()
  await asked[0].answer([1, 2])
  list.more()
  list.refresh()
  list.refresh()

  await asked[1].answer([3])
  await asked[2].answer('nothing')
  expect([list.state.value, shown()]).toEqual(['loading', [1, 2]])
  await asked[3].answer([8, 9])
  expect([list.state.value, shown()]).toEqual(['ready', [8, 9]])

  list.more()
  list.clear()
  await asked[4].answer([10])
  expect([list.state.value, shown()]).toEqual(['idle', []])
})

test('a refresh that failed starts again with the first page, which replaces the list', async () => {
  const { list, asked, shown } = openList()
  list.refresh()
  await asked[0].answer([1])
  list.refresh()
  await asked[1].answer('nothing')
  list.more()
  await asked[2].answer([5])

  expect(asked.map(({ page }) => page)).toEqual([1, 1, 1])
  expect(shown()).toEqual([5])
})

test('a broken connection leaves the list ready for another try', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const list = usePagedList<Row>({ load: () => Promise.reject(new Error('no network')), key: ({ id }) => id })
  await list.refresh()
  expect(list.state.value).toBe('failed')
})
