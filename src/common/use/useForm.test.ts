import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick, watch } from 'vue'
import type { Answer } from '@/common/api/reply'
import { ann, ben, openPageWith, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { leaveAccount } from '@/common/user/leave'
import { dialog } from '@/platform/messages'
import { pages, systemBack } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { useForm } from './useForm'
import { useUploads } from './useUploads'

beforeEach(() => signIn())

/** A card number with its bank, as the service holds it. */
async function open(more: { held?: object | undefined; answer?: Answer } = {}) {
  const world = {
    held: { name: '小安', card: '' } as object | undefined,
    answer: { code: 1, msg: '', data: {} } as Answer,
    ...more,
  }
  const send = vi.fn(async (_: object) => world.answer)
  const onTaken = vi.fn()
  const arrive: ((path?: string) => void)[] = []
  const photos = useUploads({ send: () => new Promise((done) => arrive.push(done)), toAddress: (path) => path })
  const form = await openPageWith('pages/module_my/settlement', () =>
    useForm({
      fields: { name: '', card: '', bank: undefined as number | undefined, photos },
      read: async () => world.held,
      checks: ({ name, card }) => [
        [name, 'name', '请输入姓名'],
        [card, 'card', '请输入卡号'],
      ],
      send,
      onTaken,
      draft: 'account',
      subject: '收款账户',
    }),
  )
  await settled()
  return { form, photos, world, send, onTaken, arrive }
}

test('there is no form before its data; a page that is shown again asks once more', async () => {
  const { form, world, send } = await open({ held: undefined })
  await form.submit()
  expect([form.state, send.mock.calls]).toEqual(['failed', []])
  world.held = { name: '小安' }
  await pages.push('pages/module_my/about')
  await pages.back()
  await vi.waitFor(() => expect([form.state, form.fields.name]).toEqual(['ready', '小安']))
})

test('what the service does not hold yet is blank, and can be checked as such', async () => {
  const { form } = await open({ held: { name: '小安', card: undefined } })
  expect(form.fields.card).toBe('')
  await form.submit()
  expect(told()).toBe('请输入卡号')
})

test('the first fault is told and marked until something changes; blanks stay in the field and are not sent', async () => {
  const { form, send } = await open()
  form.fields.card = '  '
  await form.submit()
  expect([told(), form.wrong, form.field('card').wrong]).toEqual(['请输入卡号', 'card', true])
  // Whoever has scrolled on and taps again is led there again.
  const marks: boolean[] = []
  watch(
    () => form.field('card').wrong,
    (isWrong) => marks.push(isWrong),
  )
  await form.submit()
  await nextTick()
  expect(marks).toEqual([false, true])
  form.field('card')['onUpdate:modelValue'](' 6222 ')
  expect(form.wrong).toBeUndefined()
  await form.submit()
  expect(send.mock.calls).toEqual([[{ name: '小安', card: '6222', photos: [] }]])
  expect(form.fields.card).toBe(' 6222 ')
})

test('a refusal says why and keeps everything; what is taken is done, and one tap is one attempt', async () => {
  const { form, world, send, onTaken } = await open({ answer: { code: 3, msg: '卡号不存在', data: {} } })
  form.fields.card = '1'
  await form.submit()
  expect([told(), form.fields.card, form.isBusy, onTaken.mock.calls.length]).toEqual(['卡号不存在', '1', false, 0])
  expect(storage.get('formDraft_account')).toEqual({ card: '1' })

  world.answer = { code: 1, msg: '', data: {} }
  onTaken.mockReturnValue(settled(20))
  form.submit()
  await settled()
  expect(form.isBusy).toBe(true)
  await form.submit()
  expect(send).toHaveBeenCalledTimes(2)
  expect(storage.get('formDraft_account')).toBeUndefined()
})

test('a later load fills only what is untouched', async () => {
  const { form, world } = await open()
  form.fields.card = '6222'
  world.held = { name: '安然', card: '0000', bank: 7 }
  await form.load()
  expect(form.fields).toMatchObject({ name: '安然', card: '6222', bank: 7 })
})

test('sending waits for files on their way, and says so when one did not arrive', async () => {
  const { form, photos, send, arrive } = await open({ held: { name: '小安', card: '1', photos: ['/old.jpg'] } })
  photos.add(['blob:a', 'blob:b'])
  const sending = form.submit()
  // A load does not take away what is still on its way.
  await form.load()
  arrive[0]('/a.jpg')
  arrive[1]()
  await sending
  expect([told(), form.wrong, send.mock.calls]).toEqual(['有文件没有上传成功，请重试', 'photos', []])
  expect(photos.uploads).toHaveLength(3)

  photos.retry(photos.uploads[2])
  arrive[2]('/b.jpg')
  await form.submit()
  expect(send.mock.calls[0]).toMatchObject([{ photos: ['/old.jpg', '/a.jpg', '/b.jpg'] }])
})

test('a form that waits for its files is not sent in the name of whoever has signed in since', async () => {
  const { form, photos, send, arrive } = await open({ held: { name: '小安', card: '1' } })
  photos.add(['blob:a'])
  form.submit()
  await pages.back()
  leaveAccount()
  $user.setUserInfoStorage(ben, 'his')
  arrive[0]('/a.jpg')
  await settled()
  expect(send).not.toHaveBeenCalled()
})

test('what was written is there again after a restart, pictures included, over what the service holds', async () => {
  const first = await open({ held: { name: '小安', card: '1', photos: [] } })
  first.form.fields.name = ''
  first.photos.add(['blob:a', 'blob:b'])
  first.arrive[0]('/a.jpg')
  await settled()

  const { form, photos } = await open({ held: { name: '小安', card: '2', photos: [] } })
  expect(form.fields).toMatchObject({ name: '', card: '2', photos: ['/a.jpg', ''] })
  // What had not arrived keeps its place, so that nobody sends the form without it unawares.
  expect(photos.uploads).toMatchObject([
    { preview: '/a.jpg', state: 'done' },
    { preview: '', state: 'failed' },
  ])
})

test('an open form keeps its words for whoever wrote them, through a session that expired; others find their own', async () => {
  const { form, world } = await open()
  Object.assign(form.fields, { card: '6222', bank: 7 })
  await settled()
  $user.setUserInfoStorage(false, 'expired')
  $user.setUserInfoStorage(ann, 'next')
  expect([form.fields.card, storage.get('formDraft_account')]).toEqual(['6222', { card: '6222', bank: 7 }])

  world.held = { name: '本', card: '' }
  $user.setUserInfoStorage(false, 'expired')
  $user.setUserInfoStorage(ben, 'his')
  expect([form.fields.card, form.fields.bank, form.state]).toEqual(['', undefined, 'loading'])
  await settled()
  expect([form.fields.name, form.fields.card, storage.get('formDraft_account')]).toEqual(['本', '', undefined])
})

test('a back with unsaved changes asks: once more leaves and keeps them, giving up leaves no trace', async () => {
  const first = await open()
  first.form.fields.card = '6222'
  await settled()
  systemBack()
  expect(dialog.value).toMatchObject({ content: '您的收款账户有进行修改，未进行保存，是否进行保存？' })
  systemBack()
  await vi.waitFor(() => expect([dialog.value, pages.top?.path]).toEqual([undefined, 'pages/home/home']))

  const { form } = await open()
  expect(form.fields.card).toBe('6222')
  systemBack()
  if (dialog.value?.kind === 'modal') dialog.value.answer(false)
  await vi.waitFor(() => expect(pages.top?.path).toBe('pages/home/home'))
  expect(storage.get('formDraft_account')).toBeUndefined()
})

test('a form that begins at once is shut to whoever comes back after its session has expired, until they log in', async () => {
  const form = await openPageWith('pages/module_my/feedback', () =>
    useForm({ fields: { contact: '' }, draft: 'contact', send: vi.fn() }),
  )
  form.fields.contact = '138'
  const comeBack = async () => {
    await pages.push('pages/login/login')
    await pages.back()
    return form.state
  }
  await settled()
  $user.setUserInfoStorage(false, 'expired')
  expect(await comeBack()).toBe('signedOut')
  $user.setUserInfoStorage(ann, 'next')
  expect([await comeBack(), form.fields.contact]).toEqual(['ready', '138'])
})

test.each([
  ['has arrived, it is empty', { code: 1, msg: '', data: {} }, '', undefined],
  ['was refused, the words are there again', { code: 3, msg: '卡号不存在', data: {} }, '6222', '卡号不存在'],
  ['was lost, too', null, '6222', '刚才填写的内容可能没有提交成功，已为您保留'],
])(
  'whoever goes back while a form is on its way finds it so when they open it anew; once it %s',
  async (_, answer, card, news) => {
    let hear = (_: Answer) => {}
    const send = vi.fn((_: object) => new Promise<Answer>((resolve) => (hear = resolve)))
    const openForm = () =>
      openPageWith('pages/module_my/settlement', () =>
        useForm({ fields: { card: '' }, send, draft: 'account', subject: '收款账户' }),
      )
    const first = await openForm()
    first.fields.card = '6222'
    first.submit()
    await settled()
    systemBack()
    await vi.waitFor(() => expect(pages.top?.path).toBe('pages/home/home'))
    expect(dialog.value).toBeUndefined()

    const second = await openForm()
    await second.submit()
    expect([second.state, second.isBusy, send.mock.calls.length]).toEqual(['sending', true, 1])
    hear(answer)
    await settled()
    expect([second.state, second.isBusy, second.fields.card, told()]).toEqual(['ready', false, card, news])
    expect(storage.get('formDraft_account')).toEqual(card ? { card } : undefined)
  },
)
