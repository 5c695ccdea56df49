import { expect, test, vi } from 'vitest'
import { usePagedList } from './usePagedList'

interface Row {
  id: number
}
type Answer = { list: Row[]; hasMore: boolean } | undefined

const settled = () => new Promise((done) => setTimeout(done))
const rows = (ids: number[]) => ids.map((id) => ({ id }))

/** A list whose replies arrive when the test says so. */
function openList() {
  const asked: { page: number; answer: (ids: number[] | 'nothing', hasMore?: boolean) => Promise<unknown> }[] = []
  const list = usePagedList<Row>({
    load: (page) =>
      new Promise<Answer>((resolve) => {
        asked.push({
          page,
          answer(ids, hasMore = true) {
            resolve(ids === 'nothing' ? undefined : { list: rows(ids), hasMore })
            return settled()
          },
        })
      }),
    key: ({ id }) => id,
  })
  return { list, asked, shown: () => list.items.map(({ id }) => id) }
}

/** A service that holds these rows and gives three a page. The `hidden` one is left out of the list. */
function openService(length: number, hidden?: number) {
  const stored = rows(Array.from({ length }, (_, at) => at + 1))
  const pages: number[] = []
  const list = usePagedList<Row>({
    key: ({ id }) => id,
    async load(page) {
      pages.push(page)
      const sent = stored.slice((page - 1) * 3, page * 3)
      return { list: sent.filter(({ id }) => id !== hidden), hasMore: stored.length > page * 3 }
    },
  })
  const remove = (...ids: number[]) => {
    for (const id of ids)
      stored.splice(
        stored.findIndex((row) => row.id === id),
        1,
      )
    list.remove(...ids)
  }
  return { list, stored, pages, remove, shown: () => list.items.map(({ id }) => id) }
}

test('pages follow each other, one request at a time, and entries that moved between two pages stand once', async () => {
  const { list, asked, shown } = openList()
  list.refresh()
  list.more()
  list.more()
  expect(asked.map(({ page }) => page)).toEqual([1])

  await asked[0].answer([1, 2, 3])
  list.more()
  list.more()
  await asked[1].answer([3, 4, 4], false)
  list.more()

  expect(asked.map(({ page }) => page)).toEqual([1, 2])
  expect(shown()).toEqual([1, 2, 3, 4])
  expect(list.state).toBe('end')
})

test('a page that did not come is asked for again, and what is shown stays', async () => {
  const { list, asked, shown } = openList()
  list.refresh()
  await asked[0].answer([1])
  list.more()
  await asked[1].answer('nothing')
  expect([list.state, shown()]).toEqual(['failed', [1]])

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
  expect([list.state, shown()]).toEqual(['loading', [1, 2]])
  await asked[3].answer([8, 9])
  expect([list.state, shown()]).toEqual(['ready', [8, 9]])

  list.more()
  list.clear()
  await asked[4].answer([10])
  expect([list.state, shown()]).toEqual(['idle', []])
})

test('later pages keep to the filter that the list was begun with', async () => {
  const form = { year: 2026 }
  const asked: object[] = []
  const list = usePagedList({
    key: ({ id }: Row) => id,
    filter: () => form,
    async load(page, { year }) {
      asked.push([page, year])
      return { list: [{ id: page }], hasMore: true }
    },
  })
  await list.refresh()
  form.year = 2027
  await list.more()
  await list.refresh()
  expect(asked).toEqual([
    [1, 2026],
    [2, 2026],
    [1, 2027],
  ])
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
  expect(list.state).toBe('failed')
})

test('after entries have left the list the next load misses nobody, however many they were', async () => {
  const { list, pages, remove, shown } = openService(12)
  await list.refresh()
  await list.more()
  remove(2)
  expect(shown()).toEqual([1, 3, 4, 5, 6])
  await list.more()
  expect([shown(), pages]).toEqual([
    [1, 3, 4, 5, 6, 7, 8, 9, 10],
    [1, 2, 2, 3],
  ])

  remove(1, 3, 4, 5, 6, 7, 8, 9, 10)
  expect([shown(), list.state]).toEqual([[], 'ready'])
  await list.more()
  expect([shown(), list.state]).toEqual([[11, 12], 'end'])
  remove(11, 12)
  expect([shown(), list.state]).toEqual([[], 'end'])
})

test('what stays in sight although the service has taken it out hides nobody who comes after it', async () => {
  const { list, stored, shown } = openService(7)
  await list.refresh()
  stored.splice(1, 1)
  list.keep(2)
  await list.more()
  expect([shown(), list.state]).toEqual([[1, 2, 3, 4, 5, 6, 7], 'end'])
})

test('what is removed while a page is on its way neither comes back nor leaves a gap', async () => {
  const { list, asked, shown } = openList()
  list.refresh()
  list.remove(2)
  await asked[0].answer([1, 2, 3])
  expect(shown()).toEqual([1, 3])
  list.more()
  await asked[1].answer([1, 3, 4])
  list.remove(1)
  // The service has looked for the second page only after the removal.
  await asked[2].answer([], false)
  expect([shown(), list.state]).toEqual([[3, 4], 'ready'])
  list.more()
  await asked[3].answer([3, 4, 5], false)
  expect([shown(), list.state]).toEqual([[3, 4, 5], 'end'])
  expect(asked.map(({ page }) => page)).toEqual([1, 1, 2, 1])
})

test('a list whose last entry leaves while it is read again shows what comes later', async () => {
  const { list, stored, shown } = openService(1)
  await list.refresh()
  stored.pop()
  const updating = list.update()
  list.remove(1)
  await updating
  await list.more()
  stored.push({ id: 2 })
  await list.update()
  expect(shown()).toEqual([2])
})

test('an update covers all that is shown, at once, and leaves it as it was when it fails', async () => {
  const { list, stored, pages, shown } = openService(8)
  await list.refresh()
  await list.more()
  stored.unshift({ id: 0 })
  const updating = list.update()
  expect([list.state, shown()]).toEqual(['ready', [1, 2, 3, 4, 5, 6]])
  await Promise.all([updating, list.more()])
  expect([shown(), pages]).toEqual([
    [0, 1, 2, 3, 4, 5, 6, 7, 8],
    [1, 2, 1, 2, 3],
  ])
  const { list: failing, asked, shown: still } = openList()
  failing.refresh()
  await asked[0].answer([1], false)
  failing.update()
  await asked[1].answer('nothing')
  expect([failing.state, still()]).toEqual(['end', [1]])
})

test('records that look the same all stand there, each once, also when new ones have come meanwhile', async () => {
  const bill = ['gift', 'gift', 'gift', 'order', 'gift']
  const list = usePagedList<string>({
    load: async (page) => ({
      list: bill.slice((page - 1) * 2, page * 2),
      hasMore: bill.length > page * 2,
      count: bill.length,
    }),
  })
  await list.refresh()
  bill.unshift('new', 'new', 'new')
  await list.more()
  expect(list.items).toEqual(['gift', 'gift', 'gift'])
  bill.unshift('newer')
  while (list.state !== 'end') await list.more()
  expect(list.items).toEqual(['gift', 'gift', 'gift', 'order', 'gift'])
})

test('what is left out of the first page costs none of the later ones, with a key or without', async () => {
  const { list, remove, shown } = openService(9, 1)
  await list.refresh()
  await list.more()
  remove(4)
  await list.more()
  expect(shown()).toEqual([2, 3, 5, 6, 7, 8, 9])

  const pages = ['', 'ab', 'cde', 'fgh']
  const bills = usePagedList<string>({
    load: async (page) => ({ list: [...pages[page]], hasMore: page < 3, count: 9 }),
  })
  while (bills.state !== 'end') await bills.more()
  expect(bills.items.join('')).toBe('abcdefgh')
})
