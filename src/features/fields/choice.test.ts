import { expect, test } from 'vitest'
import { type Choice, isSameChoice, readChoice, tagsOf, toggleChild, toggleField } from './choice'
import type { Field } from './field'

const field = (id: number, sort = 0): Field => ({
  id,
  name: `领域${id}`,
  parent_id: 0,
  sort,
  is_system: 0,
  children: [1, 2, 3, 4, 5, 6].map((at) => ({
    id: id * 10 + at,
    name: `${id}-${at}`,
    parent_id: id,
    sort: 0,
    is_system: 0,
  })),
})
const offered = [1, 2, 3, 4, 5, 6].map((id) => field(id, id === 4 ? 9 : 0))

/** 4 chooses the field, 42 what is second within it. */
function tap(...ids: number[]) {
  const complaints: string[] = []
  const choice = ids.reduce<Choice>((before, id) => {
    const next = id < 10 ? toggleField(before, id) : toggleChild(before, Math.floor(id / 10), id)
    if ('choice' in next) return next.choice
    complaints.push(next.complaint)
    return before
  }, [])
  return { choice, complaints }
}

test.each([
  ['a sixth field', [1, 2, 3, 4, 5, 6], ' 最多选择5个一级擅长领域'],
  ['something within a sixth field', [1, 2, 3, 4, 5, 61], '最多选择5个一级擅长领域'],
  ['a sixth within a field', [11, 12, 13, 14, 15, 16], ' 每个一级擅长领域最多选择5个'],
])('%s is refused and changes nothing', (_, taps, complaint) => {
  const { choice, complaints } = tap(...taps)
  expect([choice, complaints]).toEqual([tap(...taps.slice(0, -1)).choice, [complaint]])
})

test('fields go out in the order of choosing, with what was chosen within them', () => {
  // The last within a field may go, a field takes all within it along.
  const { choice } = tap(33, 4, 11, 31, 11, 22, 2)
  expect(choice).toEqual([
    { id: 3, children: [33, 31] },
    { id: 4, children: [] },
    { id: 1, children: [] },
  ])
  const tags = tagsOf(choice, offered)
  expect(tags.map(({ id, sort, children }) => [id, sort, children.map((child) => [child.id, child.sort])])).toEqual([
    [
      3,
      1,
      [
        [33, 1],
        [31, 2],
      ],
    ],
    [4, 9, []],
    [1, 3, []],
  ])
  expect(readChoice(tags as Field[], offered)).toEqual(choice)
  expect(readChoice(tags as Field[], [offered[0]])).toEqual([{ id: 1, children: [] }])
})

test.each([
  ['another order', [1, 2], [2, 1], true],
  ['something added within a chosen field', [1], [11], false],
  ['a field beside what is chosen in it', [11], [1, 11], true],
  ['a field that has gone', [1, 2], [2], false],
])('%s: a change or not', (_, before, after, isSame) => {
  expect(isSameChoice(tap(...before).choice, tap(...after).choice)).toBe(isSame)
})
