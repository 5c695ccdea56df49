import { expect, test } from 'vitest'
import { fakeService, lea, openPageWith, settled, signIn, told } from '@/common/testing'
import { useTimeProof } from './useTimeProof'

test('a proof that lacks a name or number is neither drawn nor sent, and one that was saved only says so', async () => {
  signIn(lea)
  const state = (is_order: number, teacher = {}) => ({ data: { is_order, tip: '今日已下载', order_data: { teacher } } })
  const { answers, asked } = fakeService({ 'teacher/Proof/getConfig': state(2) })
  const proof = await openPageWith('pages/module_my/timeProof', () => useTimeProof())
  await settled()
  const said = []
  for (const next of [state(2, { id_number: '3301' }), state(3), state(1)]) {
    await proof.act()
    said.push(told())
    answers['teacher/Proof/getConfig'] = next
    await proof.fee.load()
  }
  expect(said).toEqual(['身份证号不能为空，请完善后重新下载', '名字不能为空，请完善后重新下载', '今日已下载'])
  expect([proof.fee.isShown, asked('system/Upload/base64')]).toEqual([false, []])
  proof.act()
  expect(proof.fee.isShown).toBe(true)
})
