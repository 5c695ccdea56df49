import { expect, test } from 'vitest'
import { h, reactive, ref } from 'vue'
import { fakeService, openPageWith, settled, signIn } from '@/common/testing'
import FollowButton from './FollowButton.vue'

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
