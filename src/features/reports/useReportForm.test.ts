import { expect, test } from 'vitest'
import { nextTick } from 'vue'
import { ann, ben, fakeService, lea, openPageWith, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { events } from '@/platform/events'
import { notice } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { tidyContact } from './contact'
import { useReportForm } from './useReportForm'

const FORM = 'pages/module_my/reportingCenter/repordetails'
const DETAILS = 'user/Report/getDetails'
const CREATE = 'user/Report/create'
const UPDATE = 'user/Report/update'
const SUCCESS = 'pages/module_my/reportingCenter/reporSuccess'

const issue_list = [
  { id: 1, name: '辱骂' },
  { id: 2, name: '有危险', is_safety: 1 },
  { id: 3, name: '不想看到', is_safety: 1, is_dislike: 1 },
]
const talk = { id: lea.id, scene_id: 10, content_id: 903 }

async function open(query: object, more = {}) {
  signIn()
  const service = fakeService({
    'user/Report/getConfig': { data: { issue_list } },
    'user/Report/getReportedUserData': { data: { user: { nickname: lea.nickname, number: '800027' } } },
    ...more,
  })
  const opened = await openPageWith(FORM, useReportForm, { query: { ...query } })
  await settled()
  return { ...service, ...opened }
}

test('what is missing is told in its order; a refusal keeps everything, and the next attempt leads on', async () => {
  const { form, answers, asked } = await open(talk)
  const attempt = async (fields: Partial<typeof form.fields>) => {
    Object.assign(form.fields, fields)
    notice.value = undefined
    await form.submit()
    return told()
  }
  expect(await attempt({})).toBe('请描述举报问题')
  expect(await attempt({ description: '骂人' })).toBe('请输入联系方式')
  expect(await attempt({ contact: '12345' })).toBe('请选择具体的举报问题')
  expect(await attempt({ issue_type_id: 1 })).toBe('请选择具体的聊天记录')
  expect(await attempt({ chat_ids: [7, 9] })).toBe('请同意授权平台查看你选择的聊天记录')
  answers[CREATE] = { code: 0, msg: '稍后再试' }
  expect(await attempt({ show_records: true })).toBe('稍后再试')
  expect([asked(CREATE).length, form.fields.description, pages.top?.path]).toEqual([1, '骂人', FORM])

  answers[CREATE] = {}
  await form.submit()
  expect(asked(CREATE)[1]).toMatchObject({
    chat_ids: '7,9',
    content_id: '903',
    issue_type_id: 1,
    images: '',
    order_id: '',
  })
  expect([pages.top?.path, pages.top?.query.issue_type]).toEqual([SUCCESS, '1'])
})

test.each([
  [2, '2'],
  [3, '3'],
])(
  'issue %i leads to words of kind %s; nothing of a talk goes along, nor the name of somebody anonymous',
  async (issue, kind) => {
    const { form, reported, asked } = await open({ id: lea.id, scene_id: 11, content_id: 7001, anonymous: 1 })
    expect(reported.value).toMatchObject({ nickname: '匿名用户', number: '' })
    Object.assign(form.fields, { description: ' ', contact: '1', issue_type_id: issue, chat_ids: [7] })
    await form.submit()
    expect(asked(CREATE)).toEqual([expect.objectContaining({ chat_ids: '', is_anonymous: 1 })])
    expect(pages.top?.query).toMatchObject({ issue_type: kind, anonymous: '1' })
  },
)

test('somebody of whom the service tells nothing any more can be reported all the same', async () => {
  const gone = { 'user/Report/getReportedUserData': { code: 0, msg: '用户已注销' } }
  const { form, asked } = await open({ id: lea.id, scene_id: 11, content_id: 7001 }, gone)
  Object.assign(form.fields, { description: '骂人', contact: '1', issue_type_id: 1 })
  await form.submit()
  expect(asked(CREATE)).toMatchObject([{ reported_uid: String(lea.id), content_id: '7001' }])
})

test('a report whose answer was lost is not filed twice; the same words about somebody else, or with other proof, are no reason to drop it', async () => {
  const list = [{ order_id: 'R1', issue: '辱骂', description: '骂人' }]
  const about = (reported_uid: number, chat_ids: string) => ({
    data: { data: { ...list[0], reported_uid, content_id: '903', chat_ids } },
  })
  const lost = () => new Response('', { status: 502 })
  const { form, answers, asked } = await open(talk, {
    [CREATE]: lost,
    'user/Report/getPageList': lost,
  })
  Object.assign(form.fields, { description: '骂人', contact: '1', issue_type_id: 1, chat_ids: [7], show_records: true })
  await form.submit()
  expect(pages.top?.path).toBe(FORM)
  await nextTick()
  expect(storage.get(`formDraft_report_${talk.scene_id}_${talk.id}_${talk.content_id}_`)).toMatchObject({
    isUnheard: true,
  })
  answers['user/Report/getPageList'] = { data: { list } }
  answers[DETAILS] = about(ben.id, '7')
  await form.submit()
  expect([asked(CREATE).length, pages.top?.path]).toEqual([2, FORM])
  answers[DETAILS] = about(lea.id, '9')
  await form.submit()
  expect([asked(CREATE).length, pages.top?.path]).toEqual([3, FORM])
  answers[DETAILS] = about(lea.id, '7')
  await form.submit()
  expect([asked(CREATE).length, pages.top?.path]).toEqual([3, SUCCESS])
})

test('an answer that comes late takes no other page away, and leads on where the form is seen again', async () => {
  let answerLate = (_: object) => {}
  const late = () =>
    new Promise<object>((resolve) => {
      answerLate = resolve
    })
  const { form } = await open({ id: lea.id, scene_id: 8 }, { [CREATE]: late })
  Object.assign(form.fields, { description: '骂人', contact: '1', issue_type_id: 1 })
  form.submit()
  await settled()
  await pages.push('pages/module_my/about')
  answerLate({})
  await settled()
  expect([pages.top?.path, told()]).toEqual(['pages/module_my/about', '提交成功，我们将尽快受理'])
  await pages.back()
  await settled()
  expect(pages.top?.path).toBe(SUCCESS)
})

test('who adds to a report begins with what the service has; what could not be read is not replaced', async () => {
  const filed = {
    description: '骂人',
    images: '/a.png,/b.png',
    chat_ids: '7,9',
    issue_type_id: 2,
    contact: 'a微1',
    contact_type: 3,
  }
  const { form, answers, asked } = await open({ ...talk, order_id: 'R1' }, { [DETAILS]: { code: 0 } })
  await form.submit()
  expect([form.state, asked(UPDATE)]).toEqual(['failed', []])

  answers[DETAILS] = { data: { data: filed } }
  await form.load()
  expect(form.fields).toMatchObject({
    show_records: true,
    contact: 'a1',
    contact_type: 3,
    pictures: ['/a.png', '/b.png'],
  })
  form.submit()
  await settled()
  expect(asked(UPDATE)).toEqual([
    expect.objectContaining({ order_id: 'R1', chat_ids: '7,9', images: expect.stringMatching(/\/a\.png,.*\/b\.png$/) }),
  ])
})

test('evidence reaches only the form that has asked for it, and outlives an expired session; nobody else finds it', async () => {
  const { form, chooseEvidence } = await open(talk)
  await pages.push('pages/module_my/about')
  events.emit('reporChat', [{ mid: 1 }])
  expect(form.fields.chat_ids).toEqual([])
  await pages.back()
  chooseEvidence()
  await settled()
  expect(pages.top?.query.param).toBe(`/chat/${ann.id}/${lea.id}/903`)
  await pages.back()
  events.emit('reporChat', [{ mid: 7 }, { mid: 9 }])
  expect(form.fields.chat_ids).toEqual([7, 9])
  await settled()

  const again = await open(talk)
  expect(again.form.fields.chat_ids).toEqual([7, 9])
  $user.setUserInfoStorage(ben, 'other')
  await settled()
  expect(again.form.fields.chat_ids).toEqual([])
})

test('a contact keeps letters and digits alone, closed up', () => {
  expect(tidyContact('我的vel😀qa是1✌️5。')).toBe('velqa15')
})
