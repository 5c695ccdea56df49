import { beforeEach, expect, test } from 'vitest'
import { fakeService, lea, openPageWith, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { pages } from '@/platform/pages/stack'
import { useBankAccount } from './useBankAccount'
import { useWithdrawal } from './useWithdrawal'

const SITUATION = 'teacher/Settlement/withdraw'
const FEE = 'teacher/Withdraw/calcTax'
const APPLY = 'teacher/Withdraw/applyV2'
const ACCOUNT = 'teacher/Settlement/index'
const SAVE = 'teacher/Settlement/create'

beforeEach(() => signIn(lea))

async function openWithdrawal(more = {}) {
  const service = fakeService({
    [SITUATION]: { data: { card: { status: 1 }, isY: 'yes', money: '1,300.50' } },
    [FEE]: ({ fields }) => ({ data: { tax: Number(fields.amount) / 10, tax_amount: Number(fields.amount) * 0.9 } }),
    'teacher/Withdraw/getPageList': { data: { count: 2 } },
    ...more,
  })
  const page = await openPageWith('pages/module_my/withdraw', useWithdrawal)
  await settled()
  return { page, ...service }
}

test('a fee belongs to its amount, and nothing is sent without it', async () => {
  // Whoever has never withdrawn anything may get no list.
  const { page, asked, answers } = await openWithdrawal({ 'teacher/Withdraw/getPageList': { data: {} } })
  page.isAgreed = true
  await page.write('200')
  expect(page.fee).toMatchObject({ tax: 20, tax_amount: 180 })
  answers[FEE] = { code: 0, msg: '系统繁忙' }
  await page.write('5000')
  expect([page.amount, page.fee, page.lacksFee]).toEqual(['1300.50', undefined, true])
  await page.write('1300.500')
  expect(page.amount).toBe('1300.50')
  await page.submit()
  expect([asked(APPLY), page.isBusy]).toEqual([[], false])
  answers[FEE] = { data: { tax: '130.05', tax_amount: '1,170.45' } }
  page.submit()
  page.submit()
  await settled(20)
  expect(asked(APPLY)).toEqual([{ all: '1,300.50', amount: '1300.50' }])
})

test('a withdrawal of which nothing was heard counts at the next tap, although it has left nothing to withdraw', async () => {
  let count: number | undefined = 2
  const { page, asked, answers } = await openWithdrawal({
    'teacher/Withdraw/getPageList': () =>
      count === undefined ? new Response('', { status: 502 }) : { data: { count } },
    [APPLY]: () => {
      count = undefined
      return new Response('', { status: 502 })
    },
  })
  page.isAgreed = true
  await page.write('300.50')
  answers[SITUATION] = { data: { isY: 'yes', money: '0.00' } }
  await page.submit()
  await settled()
  expect([told(), page.all]).toEqual(['还不知道是否已提交成功，请稍后再点一次确认', '0.00'])
  count = 3
  page.submit()
  await settled(20)
  expect([told(), asked(APPLY).length]).toEqual(['提交成功', 1])
})

const LIST = 'teacher/Withdraw/getPageList'
const refused = { code: 406, msg: '暂无数据' }
const silence = () => new Response('', { status: 502 })

test.each([
  [refused, 2],
  [{ data: { count: 0 } }, 1],
])('where the list was %j and is then refused, two taps without an answer have sent %i', async (list, sent) => {
  const { page, asked, answers } = await openWithdrawal({ [LIST]: list })
  answers[APPLY] = () => {
    answers[LIST] = refused
    return silence()
  }
  page.isAgreed = true
  await page.write('200')
  await page.submit()
  expect(asked(APPLY)).toHaveLength(1)
  await page.submit()
  expect(asked(APPLY)).toHaveLength(sent)
})

test('a withdrawal of which nothing was heard is not sent again because the session has ended', async () => {
  const { page, asked, answers } = await openWithdrawal({ [LIST]: refused })
  answers[APPLY] = () => {
    answers[LIST] = silence
    return silence()
  }
  page.isAgreed = true
  await page.write('200')
  await page.submit()
  answers[LIST] = { code: 401 }
  await page.submit()
  $user.setUserInfoStorage(lea, 'next')
  answers[LIST] = { data: { count: 1 } }
  await page.submit()
  expect([told(), asked(APPLY).length]).toEqual(['提交成功', 1])
})

test('what is missing is said in its order; a show reads the balance again and leaves what was typed', async () => {
  const { page, answers, asked } = await openWithdrawal()
  const words: unknown[] = []
  const complain = async () => {
    await page.submit()
    words.push(told())
  }
  await complain()
  page.isAgreed = true
  await complain()
  await page.write('200')
  answers[SITUATION] = { data: { isY: 'yes', money: '150.00' } }
  await pages.push('pages/module_my/agreementdetails')
  await pages.back()
  await settled()
  await complain()
  expect([page.amount, page.isAgreed, page.fee?.tax]).toEqual(['200', true, 20])
  // Whoever has earned nothing yet has no balance.
  answers[SITUATION] = { data: { isY: 'yes', money: null } }
  await page.load()
  await complain()
  expect([words, asked(APPLY)]).toEqual([
    ['请阅读并同意协议后再提现', '请输入提现金额', '提现金额不能大于可提现余额', '可提现余额不足，提现失败'],
    [],
  ])
})

test.each([
  [{ code: 0 }, 'failed', undefined],
  [{ data: { isY: 'no' } }, 'ready', '去设置'],
])('where the service tells %j the page is %s and offers %s', async (situation, state, way) => {
  const { page } = await openWithdrawal({ [SITUATION]: situation })
  expect([page.state, page.obstacle?.yes]).toEqual([state, way])
})

test('an account is saved with a plain card number, and only when something has changed', async () => {
  const saved = { name: '林知夏', bank: '招商银行', whereltls: '文三路支行', iccid: 6214830000, id_card: '3301' }
  const { asked } = fakeService({ [ACCOUNT]: { data: { find: saved } }, [SAVE]: { msg: '已提交' } })
  const form = await openPageWith('pages/module_my/settlement', useBankAccount)
  await settled()
  await form.submit()
  expect(told()).toBe('信息未做修改，无需保存')
  form.fields.iccid = '6214 8300, 01'
  await form.submit()
  expect([told(), form.wrong]).toEqual(['卡号与确认卡号不一致!', 'reiccid'])
  form.fields.reiccid = '6214830001'
  form.submit()
  await settled()
  expect([told(), asked(SAVE)]).toEqual(['已提交', [{ ...saved, iccid: '6214830001' }]])
})

test('whoever begins anew while a withdrawal is on its way reads that it has arrived, and sends no second one', async () => {
  let arrive = () => {}
  const apply = () => new Promise<object>((resolve) => (arrive = () => resolve({})))
  const { page, asked, answers } = await openWithdrawal({ [APPLY]: apply })
  page.isAgreed = true
  await page.write('100')
  page.submit()
  await settled(20)
  const next = await openPageWith('pages/module_my/withdraw', useWithdrawal)
  await settled()
  expect([next.state, asked(APPLY).length]).toEqual(['sending', 1])
  answers[SITUATION] = { data: { isY: 'yes', money: '200.50' } }
  arrive()
  await settled(20)
  expect([next.state, next.all, next.amount, told()]).toEqual([
    'ready',
    '200.50',
    '',
    '上一次已提交成功，请核对后再提交',
  ])
})

test('a bank account that was not saved is there again for its owner, and lies in no store of the phone', async () => {
  fakeService({ [ACCOUNT]: { data: { find: {} } } })
  const open = async () => {
    const form = await openPageWith('pages/module_my/settlement', useBankAccount)
    await settled()
    return form
  }
  const form = await open()
  form.fields.iccid = '6214830001'
  await settled()
  expect((await open()).fields.iccid).toBe('6214830001')
  expect(JSON.stringify({ ...localStorage, ...sessionStorage })).not.toContain('6214830001')

  $user.setUserInfoStorage(false, 'expired')
  await pages.relaunch('pages/home/home')
  $user.setUserInfoStorage(lea, 'next')
  expect((await open()).fields.iccid).toBe('')
})
