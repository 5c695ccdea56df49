import { expect, test } from 'vitest'
import { h, reactive, ref } from 'vue'
import { api } from '@/common/api'
import { fakeService, openPageWith, settled, signIn } from '@/common/testing'
import FollowButton from './FollowButton.vue'
import { usePeople } from './usePeople'

test('whom somebody follows is still followed after their row has left the page and come back', async () => {
  signIn()
  const { asked } = fakeService()
  const person = reactive({ id: 27, name: '知夏', grey: false })
  const isNear = ref(true)
  await openPageWith('pages/module_my/visitors', () => {}, {
    draw: () => h('article', isNear.value ? [h(FollowButton, { person })] : []),
  })
  const button = () => document.querySelector<HTMLElement>('article button')
  button()?.click()
  await settled()
  expect(button()?.textContent).toContain('取消关注')
  isNear.value = false
  await settled()
  isNear.value = true
  await settled()
  expect(button()?.textContent).toContain('取消关注')
  expect(asked('user/UserFollow/create')).toMatchObject([{ fans_id: 27, status: 1 }])
})

test('behind a page that lacks some visitors come the others, as long as the service counts more', async () => {
  signIn()
  const { answers } = fakeService()
  const list = await openPageWith('pages/module_my/visitors', () => usePeople(api.POSTVISITORS))
  for (const [first, length] of [
    [100, 13],
    [200, 5],
  ]) {
    const people = Array.from({ length }, (_, at) => ({ id: first + at, name: '知夏' }))
    answers['user/UserVisitors/getVisitors'] = { data: { list: people, count: 20 } }
    await list.more()
  }
  expect([list.items.length, list.state]).toEqual([18, 'end'])
})
