import { expect, test } from 'vitest'
import { fakeService, openPageWith, settled, signIn, told } from '@/common/testing'
import { useQualification } from './useQualification'

test.each([
  ['a review that has begun since tells that they have arrived', 0, '提交成功'],
  ['one that had begun before tells nothing', 1, '网络没有响应，请检查后再试'],
])('when certificates get no answer, %s', async (_, before, news) => {
  signIn()
  let staus_certificatel = before
  fakeService({
    'user/UserInformation/getUserInfoV3': () => ({ data: { staus_certificatel } }),
    'teacher/UserAddcertificatel/create': () => {
      staus_certificatel = 1
      return Response.error()
    },
  })
  const { form } = await openPageWith('pages/module_my/qualification', useQualification)
  form.fields.pictures = ['/a.jpg']
  form.submit()
  await settled()
  expect(told()).toBe(news)
})
