import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith, openStill, paths, settled, signIn, told } from '@/common/testing'
import { pages, systemBack } from '@/platform/pages/stack'
import { usePhraseForm } from './usePhraseForm'
import { usePhrases } from './usePhrases'
import { useQuickReplies } from './useQuickReplies'

const LIST = 'im/ImFastrep/index'
const ADD = 'im/ImFastrep/create'
const EDIT = 'im/ImFastrep/update'
const EDITOR = 'pages/module_utterance/replyadd'
const content = '100% & "a=b" #1\n晚安'

test('a phrase comes to the top or leaves as soon as the service agrees; each show reads them anew', async () => {
  signIn()
  const three = ['一', '二', '三'].map((content, at) => ({ id: at + 1, content }))
  const { answers } = fakeService({ [LIST]: { data: three }, 'im/ImFastrep/delete': { code: 0, msg: '稍后再试' } })
  answers['im/ImFastrep/setupTop'] = () => {
    answers[LIST] = { data: [three[2], three[0], three[1], { id: 4, content: '四' }] }
    return {}
  }
  const own = await openPageWith('pages/module_utterance/replyedit', usePhrases)
  const shown = () => own.phrases.value.map(({ content }) => content).join('')
  await own.pin(three[2])
  expect(shown()).toBe('三一二')
  await own.pin(three[2])
  await own.remove(three[0])
  expect([shown(), told()]).toEqual(['三一二四', '稍后再试'])
  answers['im/ImFastrep/delete'] = {}
  answers[LIST] = { data: [three[2], three[1]] }
  await own.remove(three[0])
  expect(shown()).toBe('三二')

  await pages.push('pages/module_my/about')
  answers[LIST] = { data: [] }
  await pages.back()
  await settled()
  expect([own.state.value, shown()]).toEqual(['ready', ''])
})

test('whoever leaves with unsaved words is asked once; a second back leaves, and they are there next time', async () => {
  signIn()
  fakeService()
  const hasLeft = () => vi.waitFor(() => expect(paths()).not.toContain(EDITOR))
  const edit = () => openPageWith(EDITOR, usePhraseForm, { query: { id: 3, content } })
  const page = await edit()
  expect(page.form.fields.content).toBe(content)
  page.form.fields.content = '晚'
  await systemBack()
  expect([page.isAskedToStay.value, paths().at(-1)]).toEqual([true, EDITOR])
  page.isAskedToStay.value = false
  await systemBack()
  await systemBack()
  await hasLeft()

  const again = await edit()
  expect(again.form.fields.content).toBe('晚')
  await again.leave()
  await hasLeft()
  expect((await edit()).form.fields.content).toBe(content)
})

test.each([
  ['a new phrase', {}, ADD, { content: '长'.repeat(200) }],
  ['a changed one', { id: 3, content }, EDIT, { id: '3', content: '长'.repeat(200) }],
])('%s is saved as it was typed; what is refused is guarded again', async (_, query, path, fields) => {
  signIn()
  const { page, answers, asked } = await openStill(
    EDITOR,
    usePhraseForm,
    { [LIST]: { data: [] }, [path]: { code: 0, msg: '稍后再试' } },
    query,
  )
  page.form.fields.content = '长'.repeat(200)
  await settled()
  expect(told()).toBe('超出最大字数200限制')
  await page.form.submit()
  await systemBack()
  expect([told(), page.isAskedToStay.value]).toEqual(['稍后再试', true])

  page.isAskedToStay.value = false
  answers[path] = {}
  page.form.submit()
  await settled(1900)
  expect([asked(path).at(-1), told(), paths().at(-1)]).toEqual([fields, '保存成功', EDITOR])
  await settled(200)
  expect(paths()).not.toContain(EDITOR)
})

test('whoever closes the app while changing a phrase goes on with it; the box for a new one holds the last words', async () => {
  signIn()
  const { asked } = fakeService({ [LIST]: { data: [{ id: 3, content: '晚安&#128564;' }] } })
  const first = await openPageWith('pages/module_my/fastrep', useQuickReplies)
  await settled()
  first.edit(first.phrases[0])
  first.form.fields.content += '，好梦'
  await settled()

  const own = await openPageWith('pages/module_my/fastrep', useQuickReplies)
  expect(own.isOpen).toBe(true)
  await own.form.submit()
  expect([asked(EDIT), own.isOpen]).toEqual([[{ id: 3, content: '晚安😴，好梦' }], false])
  own.add()
  await systemBack()
  expect([own.isOpen, paths().at(-1)]).toEqual([false, 'pages/module_my/fastrep'])
  own.add()
  await own.form.submit()
  expect(asked(ADD)).toEqual([{ content: '晚安😴，好梦' }])
})

test('a phrase whose answer is lost is kept once', async () => {
  signIn()
  const { page, answers, asked } = await openStill(EDITOR, usePhraseForm, { [LIST]: { data: [] } })
  answers[ADD] = () => {
    answers[LIST] = { data: [{ id: 1, content }] }
    return Response.error()
  }
  page.form.fields.content = content
  page.form.submit()
  await settled(2100)
  expect([asked(ADD).length, paths().includes(EDITOR)]).toEqual([1, false])
})
