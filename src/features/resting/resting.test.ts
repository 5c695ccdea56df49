import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith, openStill, settled, signIn } from '@/common/testing'
import { useAutoReplies } from './useAutoReplies'
import { useRests } from './useRests'

const TEXTS = 'teacher/Autorep/getInfo'
const SAVE = 'teacher/Autorep/create'
const SWITCHES = 'teacher/Autorep/getAutoReply'
const SWITCH = 'teacher/Autorep/setAutoReply'
const LIST = 'teacher/UserRest/index'
const unheard = () => new Response(null, { status: 502 })

test('replies are written as they were typed, and not before all of them have been read', async () => {
  signIn()
  const { answers, asked } = fakeService({
    [TEXTS]: { data: { text1: '晚安&#128564;', text3: '&quot;明早&quot;回你' } },
    [SWITCHES]: unheard,
  })
  const own = await openPageWith('pages/module_my/autorep', useAutoReplies)
  await settled()
  await own.form.submit()
  expect([own.form.state, asked(SAVE)]).toEqual(['failed', []])
  // Both are sent together: one alone would switch the other off.
  answers[SWITCHES] = { data: { is_rest_reply: 1 } }
  await own.form.load()
  expect(own.form.state).toBe('failed')

  answers[SWITCHES] = { data: { is_rest_reply: 1, is_first_reply: '1' } }
  await own.form.load()
  expect(own.isOn).toEqual({ is_rest_reply: true, is_first_reply: false })
  await own.form.submit()
  expect(asked(SAVE)).toEqual([{ text1: '晚安😴', text2: '', text3: '"明早"回你', text4: '' }])

  // It has been switched, although nobody was told.
  answers[SWITCH] = unheard
  answers[SWITCHES] = { data: { is_rest_reply: 1, is_first_reply: 1 } }
  await own.change('is_first_reply', true)
  expect([asked(SWITCH), own.isOn.is_first_reply]).toEqual([[{ is_rest_reply: 1, is_first_reply: 1 }], true])
})

test('a slow answer from before a change does not switch a reply off again', async () => {
  signIn()
  const off = { data: { is_rest_reply: 0, is_first_reply: 0 } }
  const { answers, asked } = fakeService({ [SWITCHES]: off })
  const own = await openPageWith('pages/module_my/autorep', useAutoReplies)
  await settled()
  let arrive = (_: typeof off) => {}
  answers[SWITCHES] = () => new Promise<typeof off>((resolve) => (arrive = resolve))
  const reading = own.form.load()
  await own.change('is_rest_reply', true)
  arrive(off)
  await reading
  await own.change('is_first_reply', true)
  expect(asked(SWITCH).at(-1)).toEqual({ is_rest_reply: 1, is_first_reply: 1 })
})

test('a double tap deletes one rest, not the next one that moves up', async () => {
  signIn()
  const rests = [1, 2].map((id) => ({ id, start_time: '22:00', end_time: '07:00' }))
  const { answers, asked } = fakeService({ [LIST]: { data: rests } })
  const own = await openPageWith('pages/module_my/resttime', useRests)
  await settled()
  own.remove(1)
  answers[LIST] = { data: [rests[1]] }
  await settled(200)
  expect([own.rests.length, own.leaving.has(1)]).toEqual([2, true])
  await own.remove(own.rests[0].id)
  await vi.waitFor(() => expect(own.rests).toEqual([rests[1]]))
  expect(asked('teacher/UserRest/delete')).toEqual([{ id: 1 }])
})

test('a rest whose answer is lost stands in the list once', async () => {
  signIn()
  const { answers } = fakeService({
    [LIST]: { data: [] },
    'teacher/UserRest/create': () => {
      answers[LIST] = { data: [{ id: 1, start_time: '00:00', end_time: '00:00' }] }
      return unheard()
    },
  })
  const own = await openPageWith('pages/module_my/resttime', useRests)
  await settled()
  own.add()
  await own.save()
  await settled()
  expect([own.isOpen, own.rests.length]).toEqual([false, 1])
})

test('a rest that was saved comes into the list, also when the first look at it gets no answer', async () => {
  signIn()
  const { page: own, answers } = await openStill('pages/module_my/resttime', useRests, { [LIST]: { data: [] } })
  await settled()
  answers['teacher/UserRest/create'] = () => {
    answers[LIST] = unheard
    return {}
  }
  own.add()
  own.save()
  await settled()
  answers[LIST] = { data: [{ id: 1, start_time: '00:00', end_time: '00:00' }] }
  await settled(2000)
  expect(own.rests.length).toBe(1)
})
