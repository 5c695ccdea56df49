import { expect, test } from 'vitest'
import { readEntries } from './card'

test('strips of pictures stand among the listeners, though only these have an id', () => {
  const strip = { type: 888, list: [{ id: 1, image: '/a.png' }, {}] }
  const read = readEntries([
    { id: '27', name: '知夏', skill_title: [{ title: '咨询师' }] },
    strip,
    { name: '无名' },
    null,
  ])
  expect(read).toMatchObject([
    { id: 27, skill_title_text: '咨询师' },
    { type: 888, list: [{ id: 1 }] },
  ])
  expect(read).toHaveLength(2)
})
