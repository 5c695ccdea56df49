import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith, settled, signIn, told } from '@/common/testing'
import { dialog } from '@/platform/messages'
import { pages, systemBack } from '@/platform/pages/stack'
import { useFields } from './useFields'

const SAVE = 'teacher/TeacherTag/addTag'
const ADD = 'teacher/TeacherTag/addCustomTag'
const REMOVE = 'teacher/TeacherTag/delCustomTag'
const OFFERED = 'user/UserApplys/teacherApplysTag'
const field = (id: number, more = {}) => ({ id, name: `领域${id}`, ...more })
const own = field(9, { is_system: 1, status: 0, audit_id: 90 })

async function open() {
  signIn()
  const service = fakeService({
    [OFFERED]: { data: [field(1), field(2), own] },
    'teacher/TeacherTag/getTeacherTag': { data: [field(2)] },
    [ADD]: { data: field(10, { name: '夜班', is_system: 1, status: 0, audit_id: 91 }) },
  })
  const page = await openPageWith('pages/module_my/field', useFields)
  await settled()
  return { ...page, ...service }
}

test('what is chosen outlives an own field that is added or deleted; nobody chooses one that waits for its review', async () => {
  const { form, picker, asked } = await open()
  picker.toggle(picker.fields[0])
  picker.name = '夜班'
  await picker.add()
  expect([picker.name, picker.fields.at(-1)?.name]).toEqual(['', '夜班'])
  picker.toggle(picker.fields[2])
  expect(told()).toBe('自定义领域标签审核中，请耐心等待!')

  picker.press(1)
  expect(picker.removableId).toBe(0)
  picker.press(9)
  expect(picker.removableId).toBe(9)
  await picker.remove(picker.fields[2])
  expect([told(), asked(REMOVE)]).toEqual(['删除成功!', [{ id: 90, tag_id: 9 }]])
  expect(picker.fields.map(({ id }) => id)).toEqual([1, 2, 10])

  await form.submit()
  expect(asked(SAVE)).toMatchObject([{ tags: [{ id: 2 }, { id: 1 }] }])
})

test('where only the answer was lost, an own field is there or gone all the same', async () => {
  const { picker, answers } = await open()
  const unheard = () => new Response(null, { status: 502 })
  Object.assign(answers, {
    [ADD]: unheard,
    [REMOVE]: unheard,
    [OFFERED]: { data: [field(1), field(10, { name: '夜班' })] },
  })
  picker.name = '夜班'
  await picker.add()
  expect([picker.name, picker.fields.at(-1)?.name]).toEqual(['', '夜班'])
  answers[OFFERED] = { data: [field(1)] }
  await picker.remove(picker.fields[1])
  expect([told(), picker.fields.length]).toEqual(['删除成功!', 1])
})

test('a back asks about changes alone, and a second one leaves without saving', async () => {
  const { picker, asked } = await open()
  picker.toggle(picker.fields[0])
  systemBack()
  expect(dialog.value).toMatchObject({ content: '您的擅长领域有进行修改，未进行保存，是否进行保存？' })
  systemBack()
  await vi.waitFor(() => expect(pages.top?.path).toBe('pages/home/home'))
  expect(asked(SAVE)).toEqual([])
})
