import { expect, test, vi } from 'vitest'
import { ann, fakeService, openPageWith, settled, signIn, told } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useOtherInfo } from './useOtherInfo'
import { useProfile } from './useProfile'

const PROFILE = 'user/UserInformation/getUserInfoV3'
const SAVE = 'user/UserInformation/addInformation'
const SEX = 'user/User/setSex'

async function openProfile() {
  signIn()
  const service = fakeService({
    'user/User/getV3UserInfo': { data: { user: ann } },
    [PROFILE]: { data: { sex: 2, introduction: '睡不着&#127769;', staus_nickname: 1 } },
  })
  const own = await openPageWith('pages/module_my/qsinformation', useProfile)
  await settled()
  return { own, ...service }
}

test('what somebody is writing outlives a look at another app; what is under review has no editor', async () => {
  const { own, answers, asked } = await openProfile()
  own.edit('nickname', 'staus_nickname')
  expect([own.layer, told()]).toEqual([undefined, '您修改的信息正在加急审核中~'])

  own.edit('introduction', 'staus_information')
  expect(own.words.introduction).toBe('睡不着🌙')
  own.words.introduction = '睡不着，也不想说话'
  await pages.push('pages/module_my/about')
  await pages.back()
  await settled()
  expect(own.words.introduction).toBe('睡不着，也不想说话')
  answers[SAVE] = { code: 0, msg: '含有敏感词' }
  await own.saveIntroduction()
  expect([own.layer, own.words.introduction]).toEqual(['introduction', '睡不着，也不想说话'])
  expect(asked(SAVE)).toEqual([{ introduction: '睡不着，也不想说话' }])
})

test('a refused change stands there again as it was; of two quick taps the last one counts', async () => {
  const { own, answers, asked } = await openProfile()
  answers[SEX] = { code: 0, msg: '操作失败' }
  const saving = own.chooseSex(1)
  expect(own.sex).toBe(1)
  await saving
  expect(own.sex).toBe(2)

  answers[SEX] = {}
  const taps = [own.chooseSex(1), own.chooseSex(2)]
  expect(own.sex).toBe(2)
  await Promise.all(taps)
  expect([own.sex, asked(SEX)]).toEqual([2, [{ sex: 1 }, { sex: 1 }, { sex: 2 }]])

  // The profile is read while the change is on its way.
  answers[SEX] = () => own.load().then(() => ({}))
  await own.chooseSex(1)
  expect(own.sex).toBe(1)
})

test('an answer from before a change does not show as free what is under review since', async () => {
  const { own, answers } = await openProfile()
  let arrive = (_: object) => {}
  answers[PROFILE] = () => new Promise<object>((resolve) => (arrive = resolve))
  own.load()
  await settled()
  answers[PROFILE] = { data: { staus_nickname: 1 } }
  own.nickname = '晚来风'
  await own.saveNickname()
  arrive({ data: { staus_nickname: 0 } })
  await settled()
  expect(own.profile.staus_nickname).toBe(1)
})

test('a head can be chosen again where the browser does not tell that none was chosen', async () => {
  const { own } = await openProfile()
  const open = vi.spyOn(HTMLInputElement.prototype, 'click')
  own.changeHead()
  await settled()
  own.changeHead()
  await settled()
  expect(open).toHaveBeenCalledTimes(2)
})

test('without the profile there is no editor, but an offer to try again', async () => {
  signIn()
  fakeService({ [PROFILE]: () => new Response(null, { status: 502 }) })
  const own = await openPageWith('pages/module_my/qsinformation', useProfile)
  await settled()
  expect(own.state).toBe('failed')
})

test.each([
  [{ position: '本科' }, 'failed'],
  [{ position: '本科', education_img: null }, 'ready'],
])('of an education %j is told: its form is %s', async (data, state) => {
  signIn()
  fakeService({ [PROFILE]: { data } })
  const { form } = await openPageWith('pages/module_my/otheruserinfo', useOtherInfo, { query: { type: 2 } })
  await settled()
  expect(form.state).toBe(state)
})
