import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith, settled, signIn } from '@/common/testing'
import { useHandbookArticle, useHandbookCategory } from './useHandbook'

const open = async (path: 'aprovisions' | 'andmore', data: object) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  signIn()
  fakeService({ 'about/Agreement/getContent': { data } })
  const use = () => (path === 'andmore' ? useHandbookCategory() : useHandbookArticle()).state
  const state = await openPageWith(`pages/module_my/${path}`, use, { query: { id: 7, img: '/rules.png' } })
  await settled()
  return state.value
}

test.each([
  ['aprovisions', { text: '接单流程' }, 'ready'],
  ['aprovisions', { text: '接单流程', list: '[{"text"' }, 'failed'],
  ['aprovisions', {}, 'failed'],
  ['andmore', { list: '[]' }, 'ready'],
  ['andmore', { list: '[{"id"' }, 'failed'],
] as const)(
  'an article may be a picture alone, and a category empty; what cannot be read has not come: %s %j',
  async (path, data, state) => expect(await open(path, data)).toBe(state),
)
