import { expect, test, vi } from 'vitest'
import { ann, fakeService, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { useEntry } from './useEntry'
import { useIdentityStep } from './useIdentityStep'
import { useProfileStep } from './useProfileStep'

const STATUS = 'user/UserApplys/getApplyStatusV2'
const DETAIL = 'user/UserApplys/detailV3'
const CREATE = 'user/UserApplys/createTeacherApplys'
const UPDATE = 'user/UserApplys/updateV3'

const identity = {
  sex: 2,
  idcard_name: '安然',
  birthday: '1990年05月01日',
  idcard_number: '1101',
  province: '北京人',
  address: '北京',
  idcard_img_0: '/0.jpg',
  idcard_img_1: '/1.jpg',
  idcard_user_img: '/2.jpg',
  idcard_user_img1: '/3.jpg',
}
const fields = [
  { id: 1, name: '婚姻恋爱', sort: 0, children: [{ id: 2, name: '失恋' }] },
  { id: 3, name: '情绪压力', sort: 0, children: [] },
]
const sent = {
  ...identity,
  id: 8,
  city: '已婚',
  education: '本科',
  headimg: '/head.jpg',
  introduction: '我在&#127769;',
  // The service has given the number of their own field to another one since.
  tags: [
    { id: 3, name: '夜班', is_system: 1, children: [] },
    { id: 1, name: '婚姻恋爱', is_system: 0, children: [{ id: 2, name: '失恋' }] },
  ],
}
const statuses = (listen_status: number, consult_status = -1) => ({
  data: { listen_status, consult_status, apply_id: 8 },
})

function serve(status: object) {
  signIn()
  return fakeService({
    [STATUS]: status,
    [DETAIL]: { data: sent },
    'teacher/Teacher/applyInfo': { data: { user: { name: '小安', number: '7', phone: '138' } } },
    'user/UserApplys/teacherApplysTag': { data: fields },
  })
}
async function openProfile(type = 1) {
  const step = await openPageWith('pages/module_my/appay_d', useProfileStep, { query: { type: String(type) } })
  await settled()
  return step
}

test('a refused application goes out again under its number, with its own field in its place', async () => {
  const { asked } = serve(statuses(2))
  storage.set('appay_c_info', identity)
  const { form } = await openProfile()
  await form.submit()
  const [{ list, tags, skill_title }] = asked(UPDATE) as [{ list: object[]; tags: object[]; skill_title: object[] }]
  const { city, headimg } = sent
  const profile = { city, headimg, introduction: '我在🌙' }
  expect(list).toMatchObject([{ ...identity, ...profile, id: '8', name: '小安', identity: 1 }])
  expect(tags).toMatchObject([
    { id: 1_000_000, name: '夜班', is_system: 1, sort: 1 },
    { id: 1, sort: 2, children: [{ id: 2, sort: 1 }] },
  ])
  expect([skill_title, asked(CREATE), paths()]).toEqual([[], [], ['pages/module_my/appay_res']])
  expect(storage.get('appay_c_info')).toEqual(identity)
})

test('an application that was refused while its page stood open is corrected, not filed a second time', async () => {
  const { answers, asked } = serve(statuses(-1))
  storage.set('appay_c_info', identity)
  const { form } = await openProfile()
  const { headimg, introduction, city, education } = sent
  Object.assign(form.fields, { headimg: [headimg], introduction, city, education, choice: [{ id: 1, children: [] }] })
  answers[CREATE] = () => new Response(null, { status: 502 })
  await form.submit()
  answers[STATUS] = statuses(2)
  await form.submit()
  expect([asked(CREATE).length, asked(UPDATE)]).toMatchObject([1, [{ list: [{ id: '8' }] }]])
})

test('whoever closed the app before the answer came learns from the next tap that the application has arrived', async () => {
  const { asked } = serve(statuses(0))
  storage.setTogether({ appay_c_info: identity, application_listener: { before: 0, subject: '""' } })
  const { form } = await openProfile()
  await form.submit()
  expect([asked(CREATE), asked(UPDATE), paths()]).toEqual([[], [], ['pages/module_my/appay_res']])
  expect(storage.get('appay_c_info')).toBeUndefined()
})

test.each([
  ['in review, nothing is sent or missed', statuses(2, 0), 1, '您有认证申请正在审核中，请勿重复提交', undefined],
  ['a counsellor without titles goes back to them', statuses(2), 2, '资料错误，请补齐', 'pages/module_my/appay_b'],
])('%s', async (_, status, type, complaint, next) => {
  const { asked } = serve(status)
  const { form } = await openProfile(type)
  await form.submit()
  expect([told(), asked(CREATE), asked(UPDATE)]).toEqual([complaint, [], []])
  await vi.waitFor(() => expect(pages.top?.path).toBe(next ?? 'pages/module_my/appay_d'))
})

test('nobody fills in a step, or begins a new application, before it is known how theirs stands', async () => {
  const { answers } = serve(() => new Response(null, { status: 502 }))
  expect((await openProfile()).form.state).toBe('failed')
  const entry = await openPageWith('pages/module_my/JoinPlatform', useEntry)
  await settled()
  expect(entry.state.value).toBe('failed')
  answers[STATUS] = { data: [] }
  await entry.load()
  expect([entry.state.value, entry.statusOf(1)]).toEqual(['ready', -1])

  // An application that was sent shortly before the app was closed has arrived.
  storage.setTogether({ appay_c_info: identity, application_listener: { before: 0, subject: '' } })
  answers[STATUS] = statuses(0)
  await entry.load()
  await entry.apply(2)
  expect([entry.state.value, entry.statusOf(1), told()]).toEqual(['ready', 0, '您有认证申请正在审核中，请勿重复提交'])
  expect(storage.get('appay_c_info')).toBeUndefined()
})

test('whoever is not signed in is led to the log-in, and then sees how their application stands', async () => {
  fakeService({ [STATUS]: statuses(2) })
  const entry = await openPageWith('pages/module_my/JoinPlatform', useEntry)
  await vi.waitFor(() => expect(pages.top?.path).toBe('pages/login/login'))
  expect([entry.state.value, entry.statusOf(1)]).toEqual(['ready', -1])
  signIn()
  await pages.back()
  await settled()
  expect([entry.state.value, entry.statusOf(1)]).toEqual(['ready', 2])
})

test('papers leave the phone with the session, and are there again for the same person on a page still open', async () => {
  serve(statuses(-1))
  const { form } = await openPageWith('pages/module_my/appay_c', useIdentityStep, { query: { type: '1' } })
  await settled()
  const photos = ['idcard_img_0', 'idcard_img_1', 'idcard_user_img', 'idcard_user_img1'] as const
  Object.assign(form.fields, identity, Object.fromEntries(photos.map((name) => [name, [identity[name]]])))
  await form.submit()
  expect([storage.get('appay_c_info'), pages.top?.path]).toEqual([identity, 'pages/module_my/appay_d'])

  $user.setUserInfoStorage(false, 'expired')
  const left = storage.keys().map((key) => JSON.stringify(storage.get(key)))
  expect(left.join()).not.toContain('1101')
  $user.setUserInfoStorage(ann, 'next')
  await settled()
  expect(storage.get('appay_c_info')).toEqual(identity)
  expect(storage.get('formDraft_application_identity')).toMatchObject({ idcard_number: '1101' })

  // After a reload the last step stands alone.
  await pages.relaunch('pages/home/home')
  await openProfile()
  $user.setUserInfoStorage(false, 'expired')
  expect(storage.get('appay_c_info')).toBeUndefined()
  $user.setUserInfoStorage(ann, 'later')
  expect(storage.get('appay_c_info')).toEqual(identity)
})
