// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

test('every sleep sound stands on one page of its category, and each play counts', () => {
  const service = ask()
  const page = (page: number) => service(0, 'index/AudioLink/getPageList', { cid: 1, page, show: 10 }).data
  const all = [...page(0).list, ...page(1).list]
  // A track repeated on both pages would make the set smaller than `count`. Two pages of ten are
  // enough only while the category has at most 20 tracks.
  expect(new Set(all.map(({ id }) => id)).size).toBe(page(0).count)
  service(0, 'index/AudioLink/updateReading', { id: all[0].id })
  expect(page(0).list[0].reading).toBe(all[0].reading + 1)
})
