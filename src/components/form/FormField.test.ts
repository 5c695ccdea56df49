import { expect, test } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import FormField from './FormField.vue'
import { tidySum } from './typing'

const withoutDigits = (text: string) => text.replace(/\d/g, '')

test.each([
  ['a word in the middle', '今天有点累', 4, undefined, '今天有点累', 4],
  ['what does not belong there', '今12天累', 3, withoutDigits, '今天累', 1],
])('%s leaves the caret where one writes', async (_, typed, caret, tidy, kept, place) => {
  const text = ref('今天累')
  const host = document.createElement('div')
  createApp(() =>
    h(FormField, {
      modelValue: text.value,
      'onUpdate:modelValue': (value: string) => {
        text.value = value
      },
      placeholder: '',
      tidy,
    }),
  ).mount(host)
  const input = host.querySelector('input') as HTMLInputElement
  input.value = typed
  input.setSelectionRange(caret, caret)
  input.dispatchEvent(new InputEvent('input'))
  await nextTick()
  expect([text.value, input.value, input.selectionStart]).toEqual([kept, kept, place])
})

test('a sum keeps its point, whatever keyboard it comes from', () => {
  expect(['80.5', '3,5', '３．５元', '2。5', '1.2.3', 'a'].map(tidySum)).toEqual([
    '80.5',
    '3.5',
    '3.5',
    '2.5',
    '1.23',
    '',
  ])
})
