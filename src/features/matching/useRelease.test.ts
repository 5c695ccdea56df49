import { expect, test } from 'vitest'
import { fakeService, lea, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { pages } from '@/platform/pages/stack'
import { useRelease } from './useRelease'

const CREATE = 'match/MatchOrder/createV2'
const ORDERING = 'match/MatchOrder/getOrderIngV3'
const COUPONS = 'coupon/CouponUser/getExperienceList'
const FORM = 'pages/module_home/matching/releaseOrder'
const WAITING = 'pages/module_home/matching/oneMatching'
const silence = () => new Response(null, { status: 502 })
const running = { data: { order_data: { order_id: 7, page: 'connection' } } }
const free = { data: { list: [{ id: 1 }, { id: 5, is_select: 1 }], count: 2 } }

async function openForm(answers: Parameters<typeof fakeService>[0] = {}) {
  signIn()
  const service = fakeService({
    [COUPONS]: free,
    [CREATE]() {
      service.answers[ORDERING] = running
      return {}
    },
    ...answers,
  })
  const form = await openPageWith(FORM, useRelease)
  return { form, ...service }
}

test('a quick tap waits for the coupon that the service proposes, and leads on once', async () => {
  let arrive = () => {}
  const arrival = new Promise<void>((done) => {
    arrive = done
  })
  const { form, asked } = await openForm({ [COUPONS]: () => arrival.then(() => free) })
  form.release()
  form.release()
  await settled()
  expect(asked(CREATE)).toEqual([])
  arrive()
  await settled()
  expect(asked(CREATE)).toEqual([
    { coupon_id: 5, sex_id: 0, price_minute_id: 0, label_id: 0, two_label_ids: '', teacher_type: 0, reg_time: 0 },
  ])
  expect(paths().slice(-2)).toEqual([FORM, WAITING])
})

test('what did not come shows before a tap, and is asked for again before anything is released', async () => {
  const { form, asked, answers } = await openForm({ [COUPONS]: silence })
  await settled()
  expect(form.hasFailed).toBe(true)
  await form.release()
  expect([asked(CREATE), told()]).toEqual([[], '网络没有响应，请检查后再试'])
  answers[COUPONS] = free
  await form.release()
  expect([form.hasFailed, asked(CREATE)]).toMatchObject([false, [{ coupon_id: 5 }]])
})

test('whoever has no coupons can ask for a talk also where the service refuses to list any', async () => {
  const { form, asked } = await openForm({ [COUPONS]: { code: 0, msg: '暂无优惠券' } })
  await form.release()
  expect(asked(CREATE)).toMatchObject([{ coupon_id: 0 }])
})

test('a free talk is not charged because the service is too busy to list its coupon once more', async () => {
  const { form, asked, answers } = await openForm()
  await settled()
  answers[COUPONS] = { code: 0, msg: '系统繁忙' }
  await pages.push('pages/module_my/personal')
  await pages.back()
  await form.release()
  expect(asked(CREATE)).toEqual([])
})

test('a coupon that is refused leaves the form', async () => {
  const { form, asked, answers } = await openForm()
  await settled()
  answers[CREATE] = { code: 0, msg: '咨询券不可用，请重新选择' }
  answers[COUPONS] = { data: { list: [], count: 0 } }
  await form.release()
  await form.release()
  expect(asked(CREATE).map(({ coupon_id }) => coupon_id)).toEqual([5, 0])
})

test('the coupon that somebody has chosen is the one that pays, also after a look at another page', async () => {
  const { form, asked } = await openForm()
  await settled()
  form.talks.choose(form.talks.state.usable[0])
  await pages.push('pages/module_my/personal')
  await pages.back()
  await form.release()
  expect(asked(CREATE)).toMatchObject([{ coupon_id: 1 }])
})

test('a lost answer is looked up: the request that runs is followed', async () => {
  const { form, answers } = await openForm()
  answers[CREATE] = silence
  await form.release()
  expect([pages.top?.path, told()]).toEqual([FORM, '网络没有响应，请检查后再试'])
  answers[CREATE] = () => {
    answers[ORDERING] = running
    return silence()
  }
  await form.release()
  expect(pages.top?.path).toBe(WAITING)
})

test('no page opens over what the person has opened since', async () => {
  const { form, answers } = await openForm()
  answers[CREATE] = async () => {
    await pages.push('pages/module_my/personal')
    answers[ORDERING] = running
    return {}
  }
  await form.release()
  expect(pages.top?.path).toBe('pages/module_my/personal')
  await pages.back()
  await settled()
  expect(pages.top?.path).toBe(WAITING)
})

test('who has cancelled often is warned first', async () => {
  const { form, asked } = await openForm({ [ORDERING]: { data: { init: { cancel_tip: 1 } } } })
  await form.release()
  expect([form.isWarned, asked(CREATE)]).toEqual([true, []])
  await form.releaseAllTheSame()
  expect([form.isWarned, asked(CREATE).length]).toEqual([false, 1])
})

test('one topic with at most three of its subjects; another topic drops them, and so does the next show', async () => {
  const child = [11, 12, 13, 14].map((id) => ({ id, name: `话题${id}` }))
  const { form } = await openForm({
    'match/MatchOrder/getConfigV2': {
      data: {
        labelList: [
          { id: 1, name: '情绪', child },
          { id: 2, name: '家庭' },
        ],
      },
    },
  })
  await settled()
  const { wishes } = form
  wishes.chooseTopic(1)
  for (const id of [13, 12, 11, 14, 12]) wishes.toggleSubject(id)
  expect([wishes.topicText, wishes.fields]).toMatchObject(['话题11,话题13', { label_id: 1, two_label_ids: '11,13' }])
  wishes.chooseTopic(2)
  expect([wishes.topicText, wishes.fields]).toMatchObject(['家庭', { label_id: 2, two_label_ids: '' }])
  await pages.push('pages/module_my/personal')
  await pages.back()
  expect(wishes.topicText).toBe('全部')
})

test('who comes back from the log-in without one is let go', async () => {
  await openForm()
  $user.setUserInfoStorage(false)
  await pages.push(FORM)
  await settled()
  expect(pages.top?.path).toBe('pages/login/login')
  await pages.back()
  await settled()
  expect(paths()).not.toContain('pages/login/login')
  expect(paths()).toHaveLength(1)
})

test('the form is for users: a listener is led back at once', async () => {
  const { asked } = await openForm()
  await pages.back()
  signIn(lea)
  await openPageWith(FORM, useRelease)
  await settled()
  expect(paths()).toEqual(['pages/home/home'])
  expect(asked(COUPONS)).toHaveLength(1)
})
