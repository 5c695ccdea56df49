import { beforeEach, expect, test } from 'vitest'
import { fakeService, lea, openPageWith, settled, signIn, told } from '@/common/testing'
import { dialog } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import type { Evaluation } from './evaluation'
import { useEvaluationActions } from './useEvaluationActions'
import { useEvaluations } from './useEvaluations'

const PAGE = 'pages/module_utterance/evaluate'
const LIST = 'order/Evaluate/details'
const FEATURE = 'order/Evaluate/isOption'
const REPLY = 'order/EvaluateComments/create'

const said = { id: 5, uid: 1002, type: 0, is_option: 0, is_pop: 1, reply_open: 1, comments: [] }
const tags = [{ text: '很贴心', num: '3', active: 1 }, { text: '' }]

beforeEach(() => signIn(lea))

async function open(entry: object = said) {
  const service = fakeService({ [LIST]: { data: { list: [entry], tagList: tags, list_count: 1 } } })
  const make = () => {
    const { list } = useEvaluations()
    return { list, actions: useEvaluationActions({ list: () => list.items, readAnew: list.update }) }
  }
  const page = await openPageWith(PAGE, make, { query: { id: 27 } })
  await page.list.refresh()
  return { ...service, actions: page.actions, list: page.list, evaluation: page.list.items[0] }
}

async function choose(actions: { openMenu(evaluation: Evaluation): unknown }, evaluation: Evaluation, name: string) {
  actions.openMenu(evaluation)
  const menu = dialog.value
  if (menu?.kind !== 'actions') throw new Error('There is no menu')
  menu.answer(menu.items.indexOf(name))
  await settled()
  return menu.items
}

test('a listener features an evaluation, takes that back and reports it', async () => {
  const { actions, evaluation, asked } = await open()
  expect(await choose(actions, evaluation, '精选')).toEqual(['精选', '回复', '举报评价'])
  expect([evaluation.is_option, told()]).toEqual([1, '设置成功'])
  await choose(actions, evaluation, '取消精选')
  expect([evaluation.is_option, told()]).toEqual([0, '取消成功'])
  expect(asked(FEATURE)).toMatchObject([
    { id: 5, is_option: 1 },
    { id: 5, is_option: 0 },
  ])
  await choose(actions, evaluation, '举报评价')
  expect(pages.top?.query).toEqual({ id: '1002', scene_id: '7', content_id: '5' })
})

test('one reply is possible, and the app keeps it until the service has it', async () => {
  const first = await open()
  await choose(first.actions, first.evaluation, '回复')
  first.actions.text = ' 谢谢你 '
  first.answers[REPLY] = { code: 0, msg: '稍后再试' }
  await first.actions.send()
  expect([first.actions.isReplying, first.actions.text, told()]).toEqual([true, ' 谢谢你 ', '稍后再试'])

  const { actions, evaluation, asked } = await open()
  await choose(actions, evaluation, '回复')
  await Promise.all([actions.send(), actions.send()])
  expect(asked(REPLY)).toMatchObject([{ evaluate_id: 5, type: 1, content: '谢谢你' }])
  expect(evaluation).toMatchObject({ reply_open: false, comments: [{ name: '倾听师回复', content: '谢谢你' }] })
  expect(await choose(actions, evaluation, '')).toEqual(['精选', '举报评价'])
})

test.each([
  ['at once', undefined],
  ['at the next tap, when the list did not come either', () => Response.error()],
])('a reply whose answer was lost stands there %s', async (_, list) => {
  const { actions, evaluation, answers, asked } = await open()
  actions.reply(evaluation)
  actions.text = '谢谢你'
  answers[REPLY] = () => Response.error()
  const comments = [{ name: '倾听师回复', content: '谢谢你' }]
  const isThere = { data: { list: [{ ...said, reply_open: 0, comments }], tagList: [], list_count: 1 } }
  answers[LIST] = list ?? isThere
  await actions.send()
  expect([actions.isReplying, actions.text]).toEqual(list ? [true, '谢谢你'] : [false, ''])
  answers[LIST] = isThere
  await actions.send()
  expect([actions.isReplying, actions.text, asked(REPLY).length]).toEqual([false, '', 1])
})

test('a reply stands there also when the list has been read anew since its first letter', async () => {
  const { actions, evaluation, list } = await open()
  actions.reply(evaluation)
  actions.text = '谢谢你'
  await list.update()
  await actions.send()
  expect(list.items[0]).toMatchObject({ reply_open: false, comments: [{ content: '谢谢你' }] })
})

test('a slow answer takes nothing from the next reply', async () => {
  let arrive = () => {}
  const arrival = new Promise<object>((done) => {
    arrive = () => done({})
  })
  const { actions, evaluation, answers } = await open()
  answers[REPLY] = () => arrival
  actions.reply(evaluation)
  actions.text = '谢谢你'
  const sent = actions.send()
  actions.isReplying = false
  actions.reply({ ...evaluation, id: 6 })
  actions.text = '也谢谢你'
  arrive()
  await sent
  expect([evaluation.reply_open, actions.isReplying, actions.text]).toEqual([false, true, '也谢谢你'])
})

test('nobody else gets a menu; only what people wrote themselves is shown on demand', async () => {
  const { actions, evaluation } = await open({ ...said, is_pop: 0 })
  await actions.openMenu(evaluation)
  expect(dialog.value).toBeUndefined()

  const { asked } = fakeService({ [LIST]: { data: {} } })
  const page = await openPageWith(PAGE, useEvaluations, { query: { id: 27 } })
  await page.toggleManual()
  await page.toggleManual()
  expect(asked(LIST)).toMatchObject(['0', ''].map((type) => ({ type, uid: '27', page: 1, limit: 20 })))
  expect([page.list.state, page.summary]).toEqual(['end', []])
})
