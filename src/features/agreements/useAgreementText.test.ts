import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useAgreementText } from './useAgreementText'

const CONTENT = 'about/Agreement/getContent'
const WALLET = 'about/Agreement/getWalletAgreement'

const open = (query: Record<string, string | number>) =>
  openPageWith('pages/module_my/agreementdetails', useAgreementText, { query })

test.each([
  [{ id: 1 }, CONTENT, { id: '1' }],
  [{ id: 40 }, CONTENT, { id: '40', type: 5 }],
  [{ id: 40, type: 2 }, WALLET, { type: 3 }],
])('the address %j asks for its text', async (query, path, fields) => {
  const { sent } = fakeService()
  await open(query)
  expect(sent.map(({ path, fields }) => [path, fields])).toEqual([[path, fields]])
  expect(sent[0].headers).not.toHaveProperty('token')
})

test('a text arrives in pieces of JSON, with its line breaks escaped', async () => {
  const list = [{ title: '一', centent: [{ dings: '1.1', text: 'a&lt;br&gt;b&lt;br&gt;c' }, { text: '' }] }]
  fakeService({
    [CONTENT]: { data: { text: '规则', list: JSON.stringify(list), userlist: '', listone: '[{"title":"二"}]' } },
  })
  const { sections, rows, further } = await open({ id: 30 })
  await vi.waitFor(() => expect(further.value).toEqual([{ title: '二', centent: [] }]))
  expect(sections.value[0].centent).toEqual([{ dings: '1.1', text: 'a\nb\nc' }, { text: '' }])
  expect(rows.value).toEqual([])
})

test('the wallet’s agreement is a single section', async () => {
  fakeService({ [WALLET]: { data: { text: '钱包', list: '{"title":"一","centent":[{"text":"a"}]}' } } })
  const { sections } = await open({ id: 3, type: 2 })
  await vi.waitFor(() => expect(sections.value).toEqual([{ title: '一', centent: [{ text: 'a' }] }]))
})

test('a text that did not come can be asked for again; of a broken one stays what could be read', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const { answers } = fakeService({ [CONTENT]: { code: 0 } })
  const { state, sections, load } = await open({ id: 1 })
  await vi.waitFor(() => expect(state.value).toBe('failed'))
  answers[CONTENT] = { data: { text: '规则', list: '[{"title":"一"}]', userlist: '[{' } }
  await load()
  expect([state.value, sections.value.length]).toEqual(['ready', 1])
  expect(pages.top?.path).toBe('pages/module_my/agreementdetails')
})

test.each([
  ['[null, {"title":null,"centent":null}, {"centent":[null,{"text":"a"}]}]', [undefined, ['a']]],
  ['[\n{"title":"一\n二","centent":[{"text":"a\n\\"b\\"\t"}]}]', ['一\n二', ['a\n"b"\t']]],
  ['[{"title":"一"', undefined],
  ['[{"title":""}]', undefined],
])('a bad section costs itself, and a text without any has not come: %j', async (list, read) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  fakeService({ [CONTENT]: { data: { text: '规则', list } } })
  const { state, sections } = await open({ id: 1 })
  await vi.waitFor(() => expect(state.value).toBe(read ? 'ready' : 'failed'))
  const shown = sections.value.map(({ title, centent }) => [title, centent?.map(({ text }) => text)])
  expect(shown).toEqual(read ? [read] : [])
})
