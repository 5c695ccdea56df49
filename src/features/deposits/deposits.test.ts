import { expect, test } from 'vitest'
import { fakeService, lea, openPageWith, settled, signIn, told } from '@/common/testing'
import { useDepositRefund } from './useDepositRefund'

test('only what will be sent is ticked, and a single deposit goes out as the first', async () => {
  signIn(lea)
  const item = [1, 2, 3].map((sid) => ({ sid, title: `保证金${sid}` }))
  const { asked } = fakeService({
    'teacher/Setup/pageRefundData': { data: { item } },
    'teacher/Setup/listtk': { data: [] },
  })
  const refund = await openPageWith('pages/module_my/refund_bzj', useDepositRefund, { query: { type: 'taocan' } })
  await settled()
  const ticked = () => item.map((_, place) => refund.isChosen(place))
  for (const place of [0, 1, 2]) refund.toggle(place)
  expect(ticked()).toEqual([false, true, true])
  refund.toggle(2)
  await refund.form.submit()
  expect(told()).toBe('请输入联系方式')
  Object.assign(refund.form.fields, { contact: ' QQ 1 ', backreason: '休息' })
  refund.form.submit()
  await settled()
  expect(asked('teacher/Setup/refund')).toEqual([{ order_id: '2', order_id2: '', contact: 'QQ 1', backreason: '休息' }])
  expect(told()).toBe('申请成功,我们会在24小时内完成审核')
})
