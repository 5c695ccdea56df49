import { expect, test } from 'vitest'
import { h } from 'vue'
import type { Answer } from '@/common/api/reply'
import { openPageWith, settled } from '@/common/testing'
import { useForm } from '@/common/use/useForm'
import FormField from './FormField.vue'
import FormFrame from './FormFrame.vue'

test('from the tap to a refusal nobody can change what is being sent; a fault leads to its field', async () => {
  let answer = (_: Answer) => {}
  const use = () =>
    useForm({
      fields: { content: '' },
      checks: ({ content }) => [[content, 'content', '请输入内容']],
      send: () => new Promise<Answer>((resolve) => (answer = resolve)),
    })
  let form!: ReturnType<typeof use>
  const draw = () =>
    h(FormFrame, { form, submit: '发布' }, () => h(FormField, { ...form.field('content'), placeholder: '内容' }))
  await openPageWith('pages/module_my/feedback', () => (form = use()), { draw })
  const input = document.querySelector('input')
  const isHeld = () => input?.closest('[inert]') !== null

  form.submit()
  await settled()
  expect([isHeld(), document.activeElement]).toEqual([false, input])

  form.fields.content = '夜里'
  form.submit()
  await settled()
  expect(isHeld()).toBe(true)
  answer({ code: 0, msg: '稍后再试' })
  await settled()
  expect(isHeld()).toBe(false)
})
