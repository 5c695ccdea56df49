import { expect, test } from 'vitest'
import { confirm, fakeService, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { handOver } from './handOver'
import { checkTitle, type Kind, noTitle } from './title'
import { useApplication } from './useApplication'
import { useInvoiceOrders } from './useInvoiceOrders'
import { useKeptTitle, useNewTitle } from './useTitleForm'
import { useTitles } from './useTitles'

const DEFAULT = 'user/InvoiceHead/default'
const READ = 'user/InvoiceHead/read'
const SUM = 'user/Invoice/calcOrderPrice'
const CREATE = 'user/Invoice/create'
const LIST = 'user/Invoice/getPageList'
const TITLES = 'user/InvoiceHead/getPageList'
const ADD = 'user/InvoiceHead/create'

const evening = { id: 7, name: '晚风公司', taxpayer: '9133', status: 1 }
const island = { id: 8, name: '小岛书店', taxpayer: '9131', status: 0 }

async function openForm(answers: Parameters<typeof fakeService>[0] = {}) {
  signIn()
  handOver.begin(['A', 'B'])
  const service = fakeService({
    [DEFAULT]: { data: evening },
    [READ]: { data: island },
    [SUM]: { data: 60 },
    ...answers,
  })
  const page = await openPageWith('pages/module_my/invoicecreate', useApplication)
  await settled()
  return { ...service, ...page, fields: page.form.fields }
}

/** Goes to the list of titles and comes back, with a pick or without. */
async function lookAtTitles(id?: number) {
  await pages.push('pages/module_my/invoicehead')
  if (id) handOver.pick(0, id)
  await pages.back()
  await settled()
}

test('typed words give way only to a pick, to an edit of what was picked, or to the other kind', async () => {
  const { fields, choose, answers } = await openForm()
  expect([fields.name, fields.status]).toEqual(['晚风公司', 1])
  fields.name = '晚风有限公司'
  fields.email = 'a@b.c'
  await lookAtTitles()
  expect(fields.name).toBe('晚风有限公司')

  answers[READ] = { code: 406, msg: '', data: null }
  await lookAtTitles(8)
  expect([fields.name, told()]).toEqual(['晚风有限公司', '没有成功，请稍后再试'])
  answers[READ] = { data: island }
  await lookAtTitles(8)
  expect([fields.name, fields.taxpayer]).toEqual(['小岛书店', '9131'])
  fields.taxpayer = ''
  await lookAtTitles()
  expect(fields.taxpayer).toBe('')
  answers[READ] = { data: { ...island, taxpayer: '9132' } }
  await lookAtTitles()
  expect(fields.taxpayer).toBe('9132')

  // The session has ended and begun anew.
  for (const key of ['order_id', 'type', 'chooseid0'] as const) storage.remove(key)
  await lookAtTitles()
  expect(fields).toMatchObject({ name: '小岛书店', order_id: ['A', 'B'] })
  handOver.begin(['A'])

  answers[DEFAULT] = { data: null } as never
  choose(1)
  await settled()
  expect(fields).toMatchObject({ type: 1, ...noTitle, status: '', email: 'a@b.c' })
})

test('a company’s title that comes late does not go onto a person’s invoice', async () => {
  let answer = (_: object) => {}
  const { fields, choose } = await openForm({
    [DEFAULT]: ({ fields }) =>
      fields.type ? { data: { id: 9, name: '安然' } } : new Promise((resolve) => (answer = resolve)),
  })
  choose(1)
  await settled()
  answer({ data: evening })
  await settled()
  expect(fields).toMatchObject({ type: 1, name: '安然', taxpayer: '' })
})

test('what was written is there again after the app was closed, with its kind', async () => {
  const { fields, choose } = await openForm()
  choose(1)
  Object.assign(fields, { name: '安然', remarks: '一月' })
  await settled()
  const { fields: later } = await openForm()
  expect(later).toMatchObject({ type: 1, name: '安然', taxpayer: '', remarks: '一月' })
})

test('an application whose answer is lost counts when the list has grown, and takes its orders out of every form', async () => {
  // The service counts no invoices as an empty text.
  let count = 0
  const { fields, submit, asked } = await openForm({
    [LIST]: () => ({ data: { list: [], count: count || '' } }),
    [CREATE]: () => {
      count++
      return new Response('', { status: 502 })
    },
  })
  await submit()
  expect(told()).toBe('请输入接收发票电子邮箱')
  fields.email = ' a@b.c '
  submit()
  await settled(50)
  expect(told()).toBe('你申请的电子发票已提交成功，我们会尽快给您处理')
  expect(asked(CREATE)).toMatchObject([{ type: 0, name: '晚风公司', status: 1, email: 'a@b.c', order_id: ['A', 'B'] }])
  expect([asked(CREATE)[0].filled, storage.get('order_id')]).toEqual([undefined, []])

  const { submit: again, form } = await openForm()
  storage.set('order_id', [])
  await lookAtTitles()
  form.fields.email = 'a@b.c'
  await again()
  expect(told()).toBe('请选择开具发票的订单')
})

test('the sum belongs to the orders that are ticked now; only with one of them the form opens', async () => {
  signIn()
  const waiting: ((sum: object) => void)[] = []
  fakeService({
    'user/Invoice/getOrderList': { data: { list: [{ order_id: 1 }, { order_id: 2 }] } },
    [SUM]: () => new Promise((resolve) => waiting.push(resolve)),
  })
  const my = await openPageWith('pages/module_my/invoiceorderlist', useInvoiceOrders)
  await my.orders.refresh()
  my.next()
  expect([told(), paths().length]).toEqual(['请选择开具发票的订单', 2])

  my.toggle('1')
  await settled()
  my.toggle('2')
  await settled()
  expect([my.hasAll, my.total.amount]).toEqual([true, undefined])
  waiting[1]({ data: '90.00' })
  await settled()
  waiting[0]({ data: '30.00' })
  await settled()
  expect(my.total.amount).toBe('90.00')
  my.toggleAll()
  await settled()
  expect([my.chosen.length, my.total.amount]).toEqual([0, '0.00'])

  my.toggle('2')
  await settled()
  // A coupon has paid for all of it.
  waiting[2]({ data: 0 })
  await settled()
  expect(my.total.amount).toBe('0')
  await my.next()
  expect([paths().at(-1), handOver.orders, handOver.picked(0)]).toEqual(['pages/module_my/invoicecreate', ['2'], 'a'])
})

test('a tap on a title opens it, or picks it for the application beneath; without a stored kind they are companies', async () => {
  signIn()
  const { asked } = fakeService({ [TITLES]: { data: { list: [evening] } } })
  const manage = await openPageWith('pages/module_my/invoicehead', useTitles)
  expect(manage.kind.value).toBe(0)
  await manage.choose(7)
  expect(pages.top).toMatchObject({ path: 'pages/module_my/invoicetrim', query: { id: '7' } })

  handOver.isPicking = true
  const pick = await openPageWith('pages/module_my/invoicehead', useTitles)
  pick.kind.value = 1
  await settled()
  expect(asked(TITLES).at(-1)).toEqual({ page: 1, limit: 10, type: 1 })
  await pick.choose(7)
  expect([paths().length, handOver.picked(1), handOver.kind]).toEqual([1, 7, 1])
})

const company = { name: '晚风', taxpayer: '9133' }
test.each<[Kind, Partial<typeof noTitle>, string | undefined]>([
  [0, { taxpayer: '9133' }, '请输入公司名称'],
  [0, { name: '晚风' }, '请输入纳税人识别号'],
  [0, company, undefined],
  [0, { ...company, contact: '010-12345678' }, undefined],
  [0, { ...company, contact: '13800000015' }, undefined],
  [0, { ...company, contact: '01012345678' }, '请填写手机或者座机(带区号)'],
  [1, { name: '安然' }, '请输入手机号码'],
  [1, { name: '安然', contact: '12800000015' }, '请填写正确手机号'],
  [1, { name: '安然', contact: '13800000015' }, undefined],
])('a title of kind %i with %o is told: %s', (kind, title, complaint) => {
  const { missing, wrong } = checkTitle(kind, { ...noTitle, ...title })
  expect([...missing, ...wrong].find(([isFine]) => !isFine)?.[2]).toBe(complaint)
})

test('a title whose answer was lost is kept once; an older one of the same company does not pass for it', async () => {
  signIn()
  const titles = [evening]
  const { answers, asked } = fakeService({ [TITLES]: () => ({ data: { list: titles } }), [ADD]: Response.error() })
  const { form } = await openPageWith('pages/module_my/invoiceadd', useNewTitle, { query: { type: 0 } })
  Object.assign(form.fields, { name: evening.name, taxpayer: evening.taxpayer, address: '文三路15号' })
  await form.submit()
  expect([form.fields.address, pages.top?.path]).toEqual(['文三路15号', 'pages/module_my/invoiceadd'])

  answers[ADD] = () => {
    titles.push({ ...evening, id: 9 })
    return Response.error()
  }
  await form.submit()
  expect([asked(ADD).length, told()]).toEqual([2, '添加成功'])
})

test('whoever has no list of titles yet can add the first one', async () => {
  signIn()
  const { asked } = fakeService()
  const { form } = await openPageWith('pages/module_my/invoiceadd', useNewTitle, { query: { type: 0 } })
  Object.assign(form.fields, { name: '晚风公司', taxpayer: '9133' })
  await form.submit()
  expect(asked(ADD)).toHaveLength(1)
})

test('a title whose deletion got no answer closes its form once the list lacks it', async () => {
  signIn()
  const { answers } = fakeService({
    [READ]: { data: evening },
    [TITLES]: { data: { list: [evening, island] } },
    'user/InvoiceHead/delete': Response.error(),
  })
  const { remove } = await openPageWith('pages/module_my/invoicetrim', useKeptTitle, { query: { id: 7 } })
  const confirmRemoval = async () => {
    remove()
    await settled()
    confirm()
    await settled()
    return paths().at(-1)
  }
  expect(await confirmRemoval()).toBe('pages/module_my/invoicetrim')
  answers[TITLES] = { data: { list: [island] } }
  expect([await confirmRemoval(), told()]).toEqual(['pages/home/home', '删除成功'])
})
