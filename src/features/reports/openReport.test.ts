import { expect, test } from 'vitest'
import { openPageWith, settled, signIn } from '@/common/testing'
import { dialog, dismissDialog } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { openReport, reporMenu } from './openReport'

const FORM = 'pages/module_my/reportingCenter/repordetails'
const top = () => [pages.top?.path, pages.top?.query]

async function choose(index: number) {
  await settled()
  if (dialog.value?.kind !== 'actions') throw new Error('No menu is open')
  const { items } = dialog.value
  if (index < 0) dismissDialog()
  else dialog.value.answer(index)
  await settled()
  return items
}

test('the menu leads to the form with what was pressed; whoever closes it stays', async () => {
  signIn()
  await openPageWith('pages/mind/mind', () => {})
  reporMenu('post', { uid: 27, content: 300, isAnonymous: true })
  expect(await choose(-1)).toEqual(['举报帖子'])
  expect(top()).toEqual(['pages/mind/mind', {}])

  reporMenu('post', { uid: 27, content: 300, isAnonymous: true })
  await choose(0)
  expect(top()).toEqual([FORM, { id: '27', scene_id: '11', content_id: '300', anonymous: '1' }])
})

test('a person is reported without any content, and after a log-in only', async () => {
  await openPageWith('pages/mind/mind', () => {})
  expect(await openReport('listener', { uid: 27 })).toBe(false)
  await settled()
  expect(pages.top?.path).toBe('pages/login/login')
  signIn()
  await openReport('listener', { uid: 27 })
  expect(top()).toEqual([FORM, { id: '27', scene_id: '8', content_id: '' }])
})
