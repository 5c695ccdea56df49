import { expect, test } from 'vitest'
import { h, ref } from 'vue'
import { openPageWith, paths, settled } from '@/common/testing'
import { closeAtBack } from '@/common/use/closeAtBack'
import { onBack } from '@/platform/pages/page'
import { systemBack } from '@/platform/pages/stack'
import Question from './Question.vue'

test('a back closes what lies over a page, then asks the page, and only then leaves it', async () => {
  const isOpen = ref(true)
  const isUnsaved = ref(true)
  const askToSave = () => {
    const wasUnsaved = isUnsaved.value
    isUnsaved.value = false
    return wasUnsaved
  }
  const open = { yes: '确定', no: '取消', 'onUpdate:open': (isNow: boolean) => (isOpen.value = isNow) }
  const draw = () => h(Question, { ...open, open: isOpen.value })
  await openPageWith('pages/module_my/about', () => onBack(askToSave), { draw })

  const seen = []
  for (let back = 0; back < 3; back++) {
    await systemBack()
    await settled()
    seen.push([isOpen.value, isUnsaved.value, paths().includes('pages/module_my/about')])
  }
  expect(seen).toEqual([
    [false, true, true],
    [false, false, true],
    [false, false, false],
  ])
})

test.each([false, true])(
  'what has been confirmed is not taken back by a no, a back or a tap beside it; after a failure it is (firm: %s)',
  async (isFirm) => {
    const isOpen = ref(true)
    const isBusy = ref(true)
    const open = { yes: '注销账号', no: '取消', 'onUpdate:open': (isNow: boolean) => (isOpen.value = isNow) }
    const draw = () => h(Question, { ...open, isFirm, open: isOpen.value, busy: isBusy.value })
    await openPageWith('pages/module_my/about', () => closeAtBack(isOpen, false), { draw })

    const question = document.querySelector<HTMLElement>('[role=alertdialog]')
    const no = question?.querySelector('button')
    no?.click()
    question?.click()
    await systemBack()
    expect([isOpen.value, paths().at(-1)]).toEqual([true, 'pages/module_my/about'])

    isBusy.value = false
    await settled()
    no?.click()
    expect(isOpen.value).toBe(false)
  },
)
