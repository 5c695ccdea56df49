import { expect, test, vi } from 'vitest'
import { $store } from '@/common/store'
import { fakeService, lea, openPageWith, settled, signIn } from '@/common/testing'
import { $user } from '@/common/user'
import { setNetwork } from '@/platform/device/network'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { sortEntries } from './filterTables'
import { type Directory, useDirectory } from './useDirectory'

const consult: Directory = {
  tag: 'utterance',
  returnMark: 'utterance_back',
  loginKey: 'is_utterance_login',
  offers: 'packages',
  checksEmpty: true,
}
const sister: Directory = {
  tag: 'qtsutterance',
  returnMark: 'utterance_back1',
  loginKey: 'is_qtsutterance_login',
  offers: 'packages',
  sendsRegTime: true,
}

const PLAIN = 'user/User/getV3TeacherList'
const SORTED = 'user/User/getV3SortTeacherList'
const start = {
  label: '全部',
  title: '全部',
  price: '',
  index: 0,
  sex: '',
  age: '',
  familyl: '',
  other: '',
  page: 0,
  tag: '',
  service_type: 0,
}

/** A service with 25 listeners; `page` of each request decides which ten come. */
async function openDirectory(kind = consult) {
  const cards = ({ fields: { page } }: { fields: { page: number } }) => ({
    data: Array.from({ length: page < 2 ? 10 : 5 }, (_, at) => ({ id: page * 10 + at + 1, name: '知夏' })),
  })
  const service = fakeService({ [PLAIN]: cards, [SORTED]: cards })
  const path = kind === consult ? 'pages/utterance/utterance' : 'pages/module_home/qtsutterance'
  const directory = await openPageWith(path, () => useDirectory(kind))
  await settled()
  const loads = () =>
    service.sent.filter(({ path }) => path === PLAIN || path === SORTED).map(({ path, fields }) => [path, fields])
  return { ...service, directory, loads, ids: () => directory.list.items.map(({ id }) => id) }
}

type Controls = Awaited<ReturnType<typeof openDirectory>>['directory']['filters']
const [general, consulted] = sortEntries

test.each<[string, (controls: Controls) => void, string, object]>([
  ['a quick chip', (c) => c.toggleChip(1), PLAIN, { ...start, label: '', other: '回头客多' }],
  ['the same chip again', (c) => twice(() => c.toggleChip(1)), PLAIN, { ...start, label: '' }],
  ['the topic chip', (c) => c.toggleChip(3), PLAIN, { ...start, label: '婚姻恋爱', tag: 1 }],
  ['the topic chip again', (c) => twice(() => c.toggleChip(3)), PLAIN, { ...start, label: '', tag: 1 }],
  ['an order', (c) => c.chooseSort(consulted), SORTED, { page: 0, id: 2, tag: '' }],
  ['the general order', (c) => c.chooseSort(general), SORTED, { page: 0, id: 0, tag: '' }],
  ['fields', (c) => c.confirmFields('101,102'), PLAIN, { ...start, tag: '101,102' }],
  [
    'fields, opened again before an order is chosen',
    (c) => {
      c.confirmFields('101')
      c.resetFields()
      c.chooseSort(consulted)
    },
    SORTED,
    { page: 0, id: 2, tag: '' },
  ],
  [
    'the panel',
    (c) => {
      c.toggleChip(0)
      c.chooseOption('sex', '2')
      c.chooseOption('service_type', 3)
      c.searchScreen()
    },
    PLAIN,
    { ...start, sex: '2', service_type: 3, other: '不限', confide: '不限' },
  ],
  [
    'the panel after a reset',
    (c) => {
      c.chooseOption('sex', '2')
      c.searchScreen()
      c.resetScreen()
      c.toggleChip(0)
    },
    PLAIN,
    { ...start, label: '', other: '现在有空' },
  ],
])('%s asks for the right list', async (_, act, path, fields) => {
  const { directory, loads } = await openDirectory()
  expect(loads()).toEqual([[PLAIN, start]])
  act(directory.filters)
  expect(loads().at(-1)).toEqual([path, fields])
})

const twice = (act: () => void) => {
  act()
  act()
}

test('pages come without doubles and gaps, and belong to what the list was asked with', async () => {
  const { directory, loads, ids, answers } = await openDirectory()
  const { list, filters } = directory
  filters.confirmFields('101')
  await settled()
  filters.resetFields()
  const cards = answers[PLAIN]
  answers[PLAIN] = { code: 0 }
  await list.more()
  expect(list.state).toBe('failed')
  answers[PLAIN] = cards
  await list.more()
  await list.more()
  expect(loads().slice(2)).toEqual([1, 1, 2].map((page) => [PLAIN, { ...start, tag: '101', page }]))
  expect(ids()).toEqual(Array.from({ length: 25 }, (_, at) => at + 1))
  expect(list.state).toBe('end')

  // Later pages of the general order come by the form, those of another order by that order.
  filters.chooseSort(general)
  await settled()
  await list.more()
  filters.chooseSort(consulted)
  await settled()
  await list.more()
  expect(loads().slice(-3)).toEqual([
    [PLAIN, { ...start, page: 1 }],
    [SORTED, { page: 0, id: 2, tag: '' }],
    [SORTED, { page: 1, id: 2, tag: '' }],
  ])
})

test('whoever comes back from a listener finds the list; the second pull loads anew', async () => {
  const { directory, loads } = await openDirectory()
  directory.openHome(directory.list.items[0])
  await settled()
  expect(pages.top?.url).toBe('/pages/module_my/personal?id=1&auth=1')
  await pages.back()
  await directory.restart()
  expect([loads().length, storage.get('utterance_back')]).toEqual([1, undefined])
  await directory.restart()
  expect(loads()).toHaveLength(2)
})

test('also the chat with somebody who was proposed for their problem leads back to the list', async () => {
  signIn()
  const { directory, answers } = await openDirectory()
  answers['im/Mark/verify'] = { data: { url: '/chat/15/1/903' } }
  await directory.openChat({ ...directory.list.items[0], problem: true })
  expect(pages.top?.query).toEqual({ param: '/chat/15/1/903', layer: '1' })
})

test.each([
  ['on the tab', consult],
  ['in another directory', sister],
])('%s the list goes on where it was cut off, with its filters', async (_, kind) => {
  const { directory, loads, ids, answers } = await openDirectory(kind)
  directory.filters.toggleChip(0)
  await settled()
  const cards = answers[PLAIN]
  answers[PLAIN] = () => new Promise(() => {})
  directory.list.more()
  await pages.push('pages/module_my/about')
  answers[PLAIN] = cards
  await pages.back()
  await settled()
  setNetwork('none')
  setNetwork('wifi')
  await settled()
  expect([loads().map(([, fields]) => fields.page), ids().length]).toEqual([[0, 0, 1, 1], 20])
  expect([directory.filters.chip.value, loads().at(-1)?.[1]]).toMatchObject([0, { other: '现在有空' }])
})

test('a look at a listener while the next page is loading only delays that page', async () => {
  const { directory, loads, ids, answers } = await openDirectory(sister)
  const cards = answers[PLAIN]
  answers[PLAIN] = () => new Promise(() => {})
  directory.list.more()
  directory.openHome(directory.list.items[0])
  await settled()
  answers[PLAIN] = cards
  await pages.back()
  await settled()
  expect([loads().map(([, fields]) => fields.page), ids().length]).toEqual([[0, 1, 1], 20])
})

test('after a log-in the list is read again for that person, once', async () => {
  const { loads } = await openDirectory()
  await pages.push('pages/module_my/about')
  signIn()
  await pages.back()
  await settled()
  await pages.push('pages/module_my/about')
  await pages.back()
  await settled()
  expect([loads().length, storage.get('is_utterance_login')]).toEqual([2, 2])
})

test('a first answer that does not come is asked for again after three seconds, and may still arrive', async () => {
  let arrive = (_: { data: object[] }) => {}
  const first = new Promise<{ data: object[] }>((resolve) => {
    arrive = resolve
  })
  const never = new Promise<never>(() => {})
  const answers = [first]
  const { sent } = fakeService({ [PLAIN]: () => answers.shift() ?? never })
  vi.useFakeTimers()
  const directory = await openPageWith('pages/utterance/utterance', () => useDirectory(consult))
  await vi.advanceTimersByTimeAsync(3000)
  expect(sent.filter(({ path }) => path === PLAIN)).toHaveLength(2)
  arrive({ data: [{ id: 27 }] })
  await vi.advanceTimersByTimeAsync(10)
  expect(directory.list.items).toHaveLength(1)
})

test('strips that cannot come leave no empty places', async () => {
  signIn()
  const cut = () => Promise.reject(new Error('cut'))
  fakeService({ 'user/User/getV3UserInfo': cut })
  const { offers } = await openPageWith('pages/utterance/utterance', () => useDirectory(consult))
  await settled()
  expect([offers.reviews.value, offers.packages.value]).toEqual([[], []])
})

test('a filter without a match stays, however long one looks at it', async () => {
  const { directory, answers, loads } = await openDirectory()
  vi.useFakeTimers()
  await pages.push('pages/module_my/about')
  await pages.back()
  answers[PLAIN] = { data: [] }
  directory.filters.toggleChip(0)
  await vi.advanceTimersByTimeAsync(4000)
  expect(loads()).toHaveLength(2)
})

test('a directory about one kind of talk keeps to it; prices hidden, the panel does not offer another', async () => {
  storage.set('user_reg_time', 77)
  const { directory, loads } = await openDirectory({ ...sister, confide: '倾诉聊天' })
  const { filters } = directory
  expect(loads()).toEqual([[PLAIN, { ...start, confide: '倾诉聊天', reg_time: 77 }]])
  expect(filters.selected.value.confide).toBe('倾诉聊天')

  $store.hide_payment_ios = true
  filters.resetScreen()
  filters.searchScreen()
  expect(loads().at(-1)?.[1]).toMatchObject({ confide: '倾诉聊天' })
  $store.hide_payment_ios = false
  filters.searchScreen()
  expect(loads().at(-1)?.[1]).toMatchObject({ confide: '不限' })
})

test('a topic that the home tab chose is taken up once; one that does not exist leaves no topic chosen', async () => {
  storage.set('utterance_url_param', { label: '婚姻恋爱' })
  const { directory, loads } = await openDirectory(sister)
  expect(loads()[0][1]).toMatchObject({ label: '婚姻恋爱', title: '婚姻恋爱' })
  expect(storage.get('utterance_url_param')).toBeUndefined()

  storage.set('utterance_url_param', { label: '命理套餐' })
  await directory.restart()
  expect(loads()[1][1]).toMatchObject({ label: '全部', title: '全部' })
  expect(directory.filters.selected.value.label).toBeUndefined()
})

test('supervisors come in their one order; a listener sees neither strips nor a recommendation', async () => {
  signIn(lea)
  const viewer = { ...lea, teacher_type: 3 }
  const service = fakeService({ 'user/User/getV3UserInfo': { data: { user: viewer } } })
  await openPageWith('pages/module_home/supervision', () => useDirectory({ ...sister, offers: 'adverts', onlySort: 4 }))
  await settled()
  expect(service.sent.find(({ path }) => path === SORTED)?.fields).toEqual({ page: 0, id: 4, reg_time: 0 })
  expect($user.userinfo).toMatchObject({ identity_id: 1, teacher_type: 3 })
  const asked = service.sent.map(({ path }) => path)
  for (const path of ['order/Evaluate/reviewBroadcast', 'slide/Slide/getAdvertise', 'teacher/Teacher/getPopRec'])
    expect(asked).not.toContain(path)
})
