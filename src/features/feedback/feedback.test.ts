import { expect, test } from 'vitest'
import { $store } from '@/common/store'
import { openStill, paths, settled, signIn, told } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useFeedback } from './useFeedback'

const SEND = 'user/Suggest/create'
const openForm = (answers = {}) => openStill('pages/module_my/feedback', useFeedback, answers)

test('what is missing is told in its order; who is not signed in is led to the log-in, and the form waits beneath', async () => {
  const { page, asked } = await openForm()
  const { form, toggle, submit } = page
  form.fields.message = '通话中途没有声音'
  await submit()
  await settled()
  expect(paths().slice(-2)).toEqual(['pages/module_my/feedback', 'pages/login/login'])

  signIn()
  await pages.back()
  form.fields.message = ' '
  const complaints: (string | undefined)[] = []
  for (const fill of [() => {}, () => toggle('其他问题'), () => (form.fields.message = '没有声音')]) {
    fill()
    await submit()
    complaints.push(told())
  }
  expect(complaints).toEqual(['请选择反馈类型', '请填写反馈内容', '请填写联系方式'])

  form.fields.phone = '10001'
  submit()
  await settled()
  expect(asked(SEND)).toEqual([{ type: '其他问题', message: '没有声音', object: '', phone: '10001', pic: '' }])
  await settled(1500)
  expect(paths()).toEqual(['pages/my/my'])
})

test('a failure keeps the form; hidden payments hide their type', async () => {
  signIn()
  $store.hide_payment_ios = true
  const { page } = await openForm({ [SEND]: { code: 2, msg: '提交太频繁' } })
  expect(page.types).toHaveLength(5)
  Object.assign(page.form.fields, { type: '其他问题', message: '没有声音', phone: '10001' })
  await page.submit()
  expect([told(), page.form.fields.message, paths().at(-1)]).toEqual([
    '提交太频繁',
    '没有声音',
    'pages/module_my/feedback',
  ])
})
