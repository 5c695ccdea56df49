import type { Page } from '@playwright/test'
import { expect, hasStarted, test } from './fixture'
import { button, choosePicture, expectPage, field, hold, push, recordSignature, title } from './steps'

const part = (page: Page, name: string) => page.getByRole('region', { name, exact: true })

const add = (page: Page, name: string) =>
  choosePicture(page, part(page, name).getByRole('button', { name: '添加图片' }).first())

async function pick(page: Page, row: string, choice: string) {
  await page.getByRole('button', { name: row }).click()
  await button(page, choice).click()
  await button(page, '确认').click()
}

/** As after a look at another app on a cheap phone. */
async function close(page: Page) {
  await page.reload()
  await hasStarted(page)
}

test('who applies to listen loses nothing to a closed app, a weak network or a lost answer, corrects what came back and stands in the directory', async ({
  open,
  service,
}) => {
  test.slow()
  const page = await open({ user: 16, as: 'web', path: 'pages/module_my/JoinPlatform' })
  const failNext = (path: string) => service.control('reply', { path, cut: true })

  await part(page, '我是咨询师').getByRole('button', { name: '立即加入' }).click()
  await expect(title(page)).toHaveText('申请咨询师')
  await button(page, '立即申请').click()
  await expect(page.getByText('请勾选同意后再进行申请')).toBeVisible()
  await page.getByText('我已阅读并同意').click()
  await button(page, '立即申请').click()
  await expect(page.getByText('您已绑定手机 138****0016')).toBeVisible()
  await button(page, '下一步').click()

  await expect(title(page)).toHaveText('头衔证书')
  await button(page, '心理学硕士').click()
  await button(page, '二级心理咨询师').click()
  await failNext('Upload/FormUpload')
  await add(page, '证书上传(原图)')
  await add(page, '证书上传(打马赛克图)')
  await expect(button(page, '重新上传')).toBeVisible()
  await expect(button(page, '查看图片')).toBeVisible()
  await button(page, '下一步').click()
  await expect(page.getByText('有文件没有上传成功，请重试')).toBeVisible()
  await button(page, '重新上传').click()
  await expect(button(page, '查看图片')).toHaveCount(2)
  await close(page)
  await expect(button(page, '查看图片')).toHaveCount(2)
  await button(page, '下一步').click()

  await expect(title(page)).toHaveText('身份认证')
  await field(page, '请输入真实姓名').fill('安然')
  await field(page, '请输入真实姓名').press('Enter')
  await expect(field(page, '请输入身份证号')).toBeFocused()
  await field(page, '请输入身份证号').fill('110101199005010028')
  await button(page, '女').click()
  await page.getByRole('button', { name: '出生日期' }).click()
  await button(page, '确认').click()
  await pick(page, '籍贯', '北京人')
  await page.getByRole('button', { name: '居住地' }).click()
  await expect(button(page, '北京')).toHaveAttribute('aria-pressed', 'true')
  await button(page, '确认').click()
  await add(page, '上传证件照')
  await expect(button(page, '查看图片')).toHaveCount(1)
  await add(page, '上传证件照')
  await expect(button(page, '查看图片')).toHaveCount(2)
  await failNext('Upload/FormUpload')
  await add(page, '手持身份证')
  await expect(button(page, '重新上传')).toBeVisible()
  // What had not arrived is missed, not forgotten.
  await close(page)
  await expect(field(page, '请输入身份证号')).toHaveValue('110101199005010028')
  await choosePicture(page, button(page, '重新上传'))
  await add(page, '手写承诺书')
  await expect(button(page, '查看图片')).toHaveCount(4)
  await button(page, '下一步').click()

  await expect(title(page)).toHaveText('完善信息')
  await failNext('Upload/base64')
  await choosePicture(page, button(page, '上传真人头像'))
  await button(page, '确定').click()
  // No person taps twice within half a second; a fast machine does, and the second tap does not count.
  await expect(async () => {
    await part(page, '上传真人头像').getByRole('button', { name: '重新上传' }).click({ timeout: 1000 })
    await expect(button(page, '上传真人头像')).toBeVisible({ timeout: 2000 })
  }).toPass()
  await pick(page, '婚姻状况', '已婚')
  await pick(page, '学历', '硕士')
  await page.getByRole('button', { name: '情绪压力' }).click()
  await field(page, '可输入添加自定义领域').fill('夜班')
  await button(page, '添加').click()
  await page.getByRole('button', { name: '夜班' }).click()
  await field(page, '请输入个人简介').fill('上了十年夜班，知道三点钟有多长。')
  await close(page)
  await expect(field(page, '请输入个人简介')).toHaveValue('上了十年夜班，知道三点钟有多长。')
  await service.control('reply', { path: 'UserApplys/createTeacherApplys', cut: true, acts: true })
  await button(page, '提交申请').click()
  await expect(page.getByText('已提交，等待审核中')).toBeVisible()
  expect(await service.asked('UserApplys/createTeacherApplys')).toHaveLength(1)
  expect(await page.evaluate(() => Object.keys(velqa.storage).filter((key) => /appay|application/.test(key)))).toEqual(
    [],
  )

  await service.control('review', { kind: 'application', id: 16, result: 2, msg: '承诺书看不清' })
  await button(page, '返回').click()
  await expectPage(page, 'pages/home/home')
  await push(page, 'pages/module_my/JoinPlatform')
  await expect(part(page, '我是咨询师').getByText('未通过')).toBeVisible()
  await button(page, '修改资料').click()
  await page.getByText('我已阅读并同意').click()
  await button(page, '立即申请').click()
  await button(page, '下一步').click()
  await expect(button(page, '心理学硕士')).toHaveAttribute('aria-pressed', 'true')
  await button(page, '下一步').click()
  await expect(field(page, '请输入真实姓名')).toHaveValue('安然')
  await part(page, '手写承诺书').getByRole('button', { name: '删除图片' }).click()
  await add(page, '手写承诺书')
  await expect(page.getByText('上传成功')).toBeVisible()
  await button(page, '下一步').click()
  await expect(page.getByRole('button', { name: '夜班' })).toHaveAttribute('aria-pressed', 'true')
  await button(page, '提交申请').click()
  await expect(page.getByText('已提交，等待审核中')).toBeVisible()

  const [first] = await service.asked('UserApplys/createTeacherApplys')
  const [second] = await service.asked('UserApplys/updateV3')
  expect(second.skill_title.map((one: { title: string }) => one.title)).toEqual(['心理学硕士', '二级心理咨询师'])
  expect(second.list[0].idcard_user_img1).not.toBe(first.list[0].idcard_user_img1)
  expect({ ...second.list[0], id: '', idcard_user_img1: '' }).toEqual({
    ...first.list[0],
    id: '',
    idcard_user_img1: '',
  })
  expect(second.tags).toEqual(first.tags)

  await service.control('review', { kind: 'application', id: 16, result: 1 })
  await push(page, 'pages/module_my/voice')
  await recordSignature(page)
  await button(page, '上传').tap()
  await expect(page.getByText('上传成功')).toBeVisible()

  const user = await open({ user: 15, path: 'pages/utterance/utterance' })
  const card = user.getByRole('article', { name: '初来' })
  await expect(async () => {
    await user.getByRole('article').last().scrollIntoViewIfNeeded()
    await expect(card).toBeVisible({ timeout: 300 })
  }).toPass()
  await expect(card).toContainText('心理学硕士')
  const sound = user.waitForResponse(/\/uploads\/.*\.mp3/)
  await card.getByRole('button', { name: '语音', exact: true }).tap()
  expect((await sound).headers()['content-type']).toBe('audio/mpeg')
})

test('a field that a listener has added can be chosen once it is accepted, and deleted by a long press', async ({
  open,
  service,
}) => {
  const page = await open({ user: 27, path: 'pages/module_my/field' })
  for (const name of ['夜班', '值班']) {
    await field(page, '可输入添加自定义领域').fill(name)
    await button(page, '添加').click()
    await expect(button(page, `${name} （审核中）`)).toBeVisible()
  }
  await hold(page, button(page, '值班 （审核中）'), button(page, '删除标签'))
  await button(page, '删除标签').click()
  await expect(page.getByText('删除成功!')).toBeVisible()
  await button(page, '夜班 （审核中）').click()
  await expect(page.getByText('自定义领域标签审核中，请耐心等待!')).toBeVisible()

  await service.control('review', { kind: 'field', id: 27, result: 1 })
  await page.reload()
  await button(page, '夜班').click()
  await button(page, '保存').click()
  await expectPage(page, 'pages/home/home')
  const user = await open({ user: 15, path: 'pages/module_my/personal?id=27&auth=1' })
  await expect(user.getByText('夜班')).toBeVisible()
})
