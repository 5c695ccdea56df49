// @vitest-environment node
import { expect, test, vi } from 'vitest'
import { expectPayment, payments } from '../payments'
import { people } from '../people'
import { handIn, reviewOf, reviews } from '../reviews'
import { createService } from './service'
import type { Sessions } from './sessions'
import type { Sockets } from './sockets'
import { done, type Subject } from './subject'

const start = (subjects: Record<string, Subject>) =>
  createService({ people, ...subjects }, {} as Sessions, { send: vi.fn() } as unknown as Sockets)

test('what two subjects write under one name ends the start', () => {
  const cases: [string, Subject][] = [
    ['order/Order/create', { paths: { 'order/Order/create': () => done() } }],
    ['people', { tables: () => ({ people: {} }) }],
    ['scene', { controls: { scene: () => ({}) } }],
  ]
  for (const [name, subject] of cases)
    expect(() => start({ orders: subject, calls: subject }), name).toThrow(`${name} is written twice: in service/`)
})

test('several subjects add to one scene, on top of every cast', () => {
  const name =
    (text: string) =>
    ({ people }: { people: Record<number, { nickname: string }> }) => {
      people[15].nickname += text
    }
  const { subjects } = start({
    chat: { scenes: { crowd: name('1') } },
    posts: { cast: name('0'), scenes: { crowd: name('2') } },
  })
  expect([subjects.freshWorld(), subjects.freshWorld('crowd')].map(({ people }) => people[15].nickname)).toEqual([
    '晚风0',
    '晚风012',
  ])
  expect(() => subjects.freshWorld('crowds')).toThrow('crowds')
})

test('a decision reaches the subject that the review or payment belongs to, once', () => {
  const seen: unknown[] = []
  const posts: Subject = { reviews: { post: (_, { id, msg }) => seen.push([id, msg]) } }
  const recharges: Subject = {
    payments: {
      recharge({ world }, { by, result }) {
        if (result === 'paid') world.people[by].coins += 60
      },
    },
  }
  const service = start({ payments, posts, recharges, reviews })
  const { review, settle } = service.subjects.controls
  const { world } = service
  handIn(world, 'post', 7)
  expect(() => review(service, { kind: 'post', id: 8, result: 1 })).toThrow('8')
  review(service, { kind: 'post', id: '7', result: 2, msg: '请不要留联系方式' })
  expect(() => review(service, { kind: 'post', id: 7, result: 1 }), 'it is decided').toThrow('7')
  expect([seen, reviewOf(world, 'post', 7)?.result]).toEqual([[[7, '请不要留联系方式']], 2])

  const { order_sn } = expectPayment(world, 'recharge', world.people[15])
  for (const result of ['pending', 'paid', 'paid']) settle(service, { order_sn, result })
  expect(world.people[15].coins).toBe(160)
})
