import { expect, test } from 'vitest'
import { fakeService } from '@/common/testing'
import { api as catalogue } from '.'
import type { Operation } from './endpoint'
import { readAs, sentLength, shape } from './shape'

/** What a request says matters here, not what it may say. */
const api = catalogue as unknown as Record<keyof typeof catalogue, Operation>

const Row = shape({
  id: 'id',
  name: 'text',
  note: 'text?',
  price: 'number',
  unread: 'count',
  on: 'flag',
  told: 'some',
  tags: ['text'],
})
const blank = { name: '', price: undefined, unread: 0, on: undefined, told: false, tags: undefined }

test.each([
  [
    'digits in either form',
    { id: '7', name: 7, price: '5.50', unread: '2', on: '0' },
    { name: '7', price: 5.5, unread: 2, on: false },
  ],
  ['a sign that the service keeps as a code', { id: 7, name: '晚安&#127769;' }, { name: '晚安🌙' }],
  ['what is missing', { id: 7 }, {}],
  ['an empty list where anything may stand', { id: 7, told: [] }, {}],
  ['anything that came there', { id: 7, told: [{}] }, { told: true }],
  ['what is something else', { id: 7, name: {}, note: [], price: 'many', unread: null, on: 'x', tags: 'a' }, {}],
  ['a member that nobody reads', { id: 7, more: [1] }, { more: [1] }],
])('%s is settled', (_, sent, settled) => {
  expect(readAs(Row, sent)).toEqual({ ...blank, id: 7, ...settled })
})

test('what came can be sent back as it came', () => {
  const sent = { id: '7', name: 7, rows: [{ id: '8' }, null] }
  const copy = structuredClone(sent)
  expect(readAs({ ...Row, rows: [Row] }, sent)).toMatchObject({ id: 7, rows: [{ id: 8 }] })
  expect(sent).toEqual(copy)
})

test('a bad entry costs itself; a page that it stood on still counts as full', () => {
  const bad = [null, '', 'x', {}, { id: '' }, { id: 'abc' }, { id: 1.5 }, { id: '12345678901234567890' }]
  const list = readAs([Row], [{ id: 1 }, ...bad, { id: '2' }])
  expect(list?.map(({ id }) => id)).toEqual([1, 2])
  expect(sentLength(list ?? [])).toBe(10)
})

test.each([
  [[], []],
  // The service leaves a gap where something is gone.
  [['', null], []],
  ['', []],
  [null, []],
  [{ 0: '', 2: '' }, []],
  [[{ id: 'a' }, { id: 'b' }], undefined],
  [undefined, undefined],
  [{}, undefined],
])('the list %j is read as %j: one that is missing is not empty', (list, read) => {
  expect(readAs({ list: [Row] }, { list })?.list).toEqual(read)
})

test('a success without what the caller needs may have been carried out: nobody knows', async () => {
  const { answers } = fakeService()
  for (const data of [null, '', [], {}, { id: 'x' }]) {
    answers['user/Blacklist/delete'] = { data }
    expect(await api.POSTADDBLACKLIST({}, Row)).toBeNull()
  }
})

test.each([null, '', [], {}])('a success that brings %j for a list says that there is nothing in it', async (data) => {
  fakeService({ 'user/Blacklist/getList': { data } })
  expect(await api.POSTBLACKLIST({}, [Row])).toMatchObject({ data: [] })
  // Only what comes page by page may be left out.
  const reply = await api.POSTBLACKLIST({}, { list: [Row], list_data: { list: [Row] }, prices: [Row] })
  expect(reply?.data).toEqual({ list: [], list_data: { list: [] } })
})

test('a refusal without data has none, and what it brings is settled', async () => {
  const { answers } = fakeService()
  const Figures = shape({ left: 'count', rows: [Row] })
  for (const data of [null, '', [], {}]) {
    answers['user/Blacklist/delete'] = { code: 402, msg: '余额不足', data }
    expect(await api.POSTADDBLACKLIST({}, Figures)).toEqual({ code: 402, msg: '余额不足', data: undefined })
  }
  answers['user/Blacklist/delete'] = { code: 402, data: { left: '3' } }
  expect(await api.POSTADDBLACKLIST({}, Figures)).toMatchObject({ code: 402, data: { left: 3 } })
})
