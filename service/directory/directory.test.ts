// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

type Card = { id: number; price: number; status_v2: number; help: number; isFirstOrderCall: boolean }
const PLAIN = 'user/User/getV3TeacherList'
const SORTED = 'user/User/getV3SortTeacherList'

function readAll(world: ReturnType<typeof ask>, path: string, fields: object = {}): Card[] {
  const all: Card[] = []
  for (let page = 0; ; page++) {
    const list = world(0, path, { ...fields, page }).data as Card[]
    all.push(...list)
    if (list.length < 10) return all
  }
}
const ids = (cards: Card[]) => cards.map(({ id }) => id)

test('pages lead through all listeners once, in the crowd too', () => {
  const world = ask()
  const all = readAll(world, PLAIN)
  expect(all.length).toBeGreaterThanOrEqual(35)
  expect(new Set(ids(all)).size).toBe(all.length)
  const crowd = readAll(ask('crowd'), SORTED, { id: 2 })
  expect(new Set(ids(crowd)).size).toBe(all.length + 500)
  expect(crowd.map(({ help }) => help)).toEqual(crowd.map(({ help }) => help).sort((a, b) => b - a))
})

test('filters narrow the list and combine', () => {
  const world = ask()
  const all = readAll(world, PLAIN)
  const people = world.world.people
  const cases: [object, (id: number) => boolean][] = [
    [{ other: '现在有空' }, (id) => people[id].listener?.status === 1],
    [{ confide: '心理咨询' }, (id) => people[id].identity_id === 2],
    [
      { sex: '1', age: '38-48岁' },
      (id) => people[id].listener?.sex === 1 && [38, 39, 40, 45, 47].includes(people[id].listener?.age ?? 0),
    ],
    [
      { tag: '102,202' },
      (id) => ['挽回感情', '高考陪伴'].some((one) => people[id].listener?.subjects.includes(one as never)),
    ],
    [{ label: '婚姻恋爱', tag: 1, service_type: 3 }, (id) => [27, 2008].includes(id)],
    [{ label: '全部', tag: '', other: '不限', sex: '', service_type: 0 }, () => true],
    // A second tap on the chip takes its topic back.
    [{ label: '', tag: 1 }, () => true],
  ]
  for (const [form, isWanted] of cases) {
    const found = ids(readAll(world, PLAIN, form))
    expect(found, JSON.stringify(form)).toEqual(ids(all).filter(isWanted))
    expect(found.length).toBeGreaterThan(0)
  }
})

test('free first minutes are offered only to those who have never paid', () => {
  const world = ask()
  const offers = (me: number) =>
    (world(me, PLAIN, { page: 0 }).data as Card[]).filter((card) => card.isFirstOrderCall).length
  expect([offers(16) > 0, offers(15), offers(27), offers(0)]).toEqual([true, 0, 0, 0])
})
