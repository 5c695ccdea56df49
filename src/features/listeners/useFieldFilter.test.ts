import { expect, test } from 'vitest'
import { fakeService } from '@/common/testing'
import { useFieldFilter } from './useFieldFilter'

const options = (...ids: number[]) => ids.map((id) => ({ id, name: `${id}`, is_select: false }))

/** Taps, each as the place of a field and of an option in it. */
test.each<[string, [field: number, option: number][], string]>([
  ['nothing', [], ''],
  ['the whole field', [[1, 0]], '100'],
  [
    'options in the order of the list',
    [
      [1, 2],
      [1, 1],
    ],
    '101,102',
  ],
  [
    'an option and itself again',
    [
      [1, 1],
      [1, 1],
    ],
    '',
  ],
  [
    'the whole field after its options',
    [
      [1, 1],
      [1, 2],
      [1, 0],
    ],
    '100',
  ],
  [
    'an option after the whole field',
    [
      [1, 0],
      [1, 2],
    ],
    '102',
  ],
  [
    'the whole field and itself again',
    [
      [1, 0],
      [1, 0],
    ],
    '',
  ],
  [
    'an option of another field',
    [
      [1, 1],
      [1, 2],
      [2, 1],
    ],
    '201',
  ],
])('%s', async (_, taps, ids) => {
  const fields = [
    { id: 0, name: '全部', is_select: false },
    { id: 100, name: '婚姻恋爱', is_select: false, children: options(0, 101, 102) },
    { id: 200, name: '学业职场', is_select: false, children: options(0, 201) },
  ]
  fakeService({ 'user/Tag/getCateList': { data: fields } })
  const panel = useFieldFilter()
  await panel.load()
  for (const [place, option] of taps) {
    const field = panel.fields.value[place]
    if (field.children) panel.select(field, field.children[option])
  }
  expect(panel.chosenIds()).toBe(ids)
})
