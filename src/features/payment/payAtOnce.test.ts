import { expect, test } from 'vitest'
import { api } from '@/common/api'
import { $store } from '@/common/store'
import { fakeService, signIn } from '@/common/testing'
import { payAtOnce } from './payAtOnce'

const GIFT = 'teacher/GiftsOrder/create'
const PURSE = 'user/Bill/purse'

test('a gift whose answer is lost is not paid twice, whenever the balance tells', async () => {
  signIn()
  const purse = { money: 100 }
  let canRead = true
  const { answers, asked } = fakeService({
    [PURSE]: () => (canRead ? { data: purse } : new Response(null, { status: 502 })),
    [GIFT]() {
      purse.money -= 6
      return new Response(null, { status: 502 })
    },
  })
  const give = () => payAtOnce('gift', '6', () => api.POSTGIFTSORDERCREATE({ mark_id: '903', gifts_id: 1, number: 1 }))
  expect(await give()).toBe('paid')

  const gift = answers[GIFT] as () => Response
  answers[GIFT] = () => {
    canRead = false
    return gift()
  }
  expect([await give(), await give()]).toEqual(['unheard', 'unsent'])
  canRead = true
  expect([await give(), asked(GIFT).length, purse.money]).toEqual(['free', 2, 88])

  expect(await give()).toBe('unheard')
  canRead = true
  await $store.getWallet()
  purse.money += 50
  expect([await give(), asked(GIFT).length, purse.money]).toEqual(['free', 3, 132])

  for (const [code, outcome] of Object.entries({ 1: 'paid', 402: 'short', 101: 'short', 0: 'refused' })) {
    answers[GIFT] = { code: Number(code) }
    expect(await give(), code).toBe(outcome)
  }
  const sent = asked(GIFT).length
  purse.money = 5.99
  expect([await give(), asked(GIFT).length]).toEqual(['short', sent])
})
