import { expect, test, vi } from 'vitest'
import { confirm, fakeService, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { blank, type Fields } from './material'
import { listChecks, type NumberName, numberRows } from './rules'
import { useHistoryEdit } from './useHistoryEdit'
import { usePackageEditor } from './usePackageEditor'

const ADD = 'teacher/Goods/setPperfectPackageAddV2'
const LIST = 'teacher/Setup/packageV2List'
const material = {
  ...{ g_logo: '/b.png', g_title: '睡个好觉', g_info: '慢慢来&#128524;', g_time: 60, g_num: '2', g_price: '80' },
  ...{ sort_id: 4, s_title: '情绪压力', type: 10 },
}
const answers = {
  'teacher/Setup/imgList': { data: [{ url: '/a.png' }, { url: '/b.png' }] },
  'teacher/Sort/packageCateList': { data: [{ id: 4, title: '情绪压力' }] },
  [LIST]: { data: [] as object[] },
}
const complete = { title: '睡个好觉', info: '慢慢来', time: 60, num: 1, price: 60, sort_id: 4 }

const openEditor = (query: object) =>
  openPageWith('pages/module_my/server_edit', () => usePackageEditor(), {
    query: { type: 'taocan', cate: 'call', ...query },
  })

/** What leaves its page a moment after the toast. */
async function inNoTime(act: () => Promise<unknown>) {
  vi.useFakeTimers()
  const run = act()
  await settled(1100)
  await run
  vi.useRealTimers()
}

test('numbers are taken within their bounds; what fits only by itself is refused with the whole', () => {
  const taken: [NumberName, number, Partial<Fields>, boolean][] = [
    ...([59, 60, 3360, 3361].map((time) => ['time', time, {}, time === 60 || time === 3360]) as []),
    ['time', 60.5, {}, false],
    ['price', 59, { time: 60 }, false],
    ['price', 60, { time: 60 }, true],
    ['price', 5, {}, true],
    ['price', 100_000, {}, true],
    ['price', 100_001, {}, false],
    ...([0, 1, 5, 6].map((num) => ['num', num, {}, num === 1 || num === 5]) as []),
  ]
  for (const [name, value, fields, isTaken] of taken)
    expect(!numberRows[name].faultOf(value, { ...blank, ...fields }), `${name} ${value}`).toBe(isTaken)

  const faultOf = (fields: object, more = {}) =>
    listChecks(
      { ...blank, logo: '/a.png', ...complete, ...fields },
      { hasCategory: true, hasCovers: true, ...more },
    ).find(([isFine]) => !isFine)?.[2]
  expect([
    faultOf({}),
    faultOf({ time: 90 }),
    faultOf({ num: 0 }),
    faultOf({ sort_id: '' }),
    faultOf({ sort_id: '' }, { hasCategory: false }),
  ]).toEqual([undefined, '套餐价格设定不能低于1元/分钟！', '起购次数还没填哦', '请选择套餐分类', undefined])
})

test('a new package outlives its page, and is added once although the answer is lost', async () => {
  signIn()
  const service = fakeService({ ...answers, [ADD]: () => new Response(null, { status: 502 }) })
  const first = await openEditor({ id: 0 })
  await settled()
  first.editor.changeCover()
  Object.assign(first.editor.form.fields, complete)
  await settled()

  const { editor } = await openEditor({ id: 0 })
  await settled()
  expect([editor.form.fields.logo, editor.form.fields.title, editor.category]).toEqual([
    '/b.png',
    '睡个好觉',
    '情绪压力',
  ])
  await editor.form.submit()
  expect([paths().at(-1), service.asked(ADD).length]).toEqual(['pages/module_my/server_edit', 1])
  service.answers[LIST] = { data: [{ id: 7, title: '睡个好觉' }] }
  await inNoTime(editor.form.submit)
  expect([paths().length, service.asked(ADD)]).toEqual([1, [{ logo: '/b.png', ...complete, pc_num: 1, type: 4 }]])
})

test('what was written before can be changed only once it is there; a refused version goes three pages back', async () => {
  signIn()
  const FIND = 'teacher/Setup/perfectPackageV2UpdateFind'
  const DETAIL = 'teacher/Setup/historicalReviewDetail'
  const service = fakeService({
    ...answers,
    [FIND]: () => new Response(null, { status: 502 }),
    [DETAIL]: { data: { ...material, goods_id: 7, status: 2, wtgreason: '太贵' } },
    'teacher/Setup/historicalReviewList': { data: [{ id: 1, status: 2 }] },
    'teacher/Setup/pnDel': { msg: '删除成功' },
  })
  const own = await openEditor({ id: 7 })
  await settled()
  expect(own.editor.form.state).toBe('failed')
  await own.editor.form.submit()
  service.answers[FIND] = { data: [{ ...material }] }
  await own.editor.form.load()
  await settled()
  expect([own.hasHistory, own.editor.form.fields]).toMatchObject([true, { info: '慢慢来😌', num: '2', type: 10 }])
  await inNoTime(own.editor.form.submit)
  const [{ id, data }] = service.asked('teacher/Setup/updatePerfectPackage')
  expect([id, Object.entries(JSON.parse(data))]).toEqual([
    '7',
    Object.entries({
      ...{ logo: '/b.png', title: '睡个好觉', info: '慢慢来😌', time: 60, num: '2', price: '80' },
      ...{ sort_id: 4, pc_num: '2', type: 10 },
    }),
  ])

  const version = await openPageWith('pages/module_my/server_history_edit', () => useHistoryEdit(), {
    query: { type: 'taocan', cate: 'call', id: 3 },
  })
  await settled()
  expect(version.material?.wtgreason).toBe('太贵')
  await inNoTime(version.form.submit)
  expect([told(), paths().length]).toEqual(['提交成功!', 1])
  expect(service.asked('teacher/Setup/historicalReviewEdit')).toMatchObject([{ id: '3', goods_id: 7 }])

  const unwanted = await openEditor({ id: 7 })
  await settled()
  const removal = unwanted.remove()
  await settled()
  confirm()
  await inNoTime(() => removal)
  expect([told(), service.asked('teacher/Setup/pnDel'), pages.stack.length]).toEqual(['删除成功', [{ id: '7' }], 1])
})
