import { readFile } from 'node:fs/promises'
import { expect, test } from './fixture'
import { button, lookAway } from './steps'

test('a certification by two taps is one fee; its review is told on the page, and stands there at the next visit', async ({
  open,
  service,
}) => {
  const page = await open({ user: 27, path: 'pages/module_my/becomeExcellent' })
  await button(page, '立即申请').tap()
  await page.getByRole('dialog').getByRole('button', { name: '立即申请' }).dblclick()
  await button(page, '付款').tap()
  await expect(page.getByText('申请中')).toBeVisible()
  const [order, ...more] = await service.ordered()
  expect(more).toEqual([])
  expect(await service.look(`orders.${order}`)).toMatchObject({ by: 27, pay_price: 199, pay_status: 1 })

  await service.control('review', { kind: 'certification', id: 27, result: 1 })
  await expect(page.getByText('恭喜，你已通过优秀倾听师认证。')).toBeVisible()
  await button(page, '好的').tap()
  await lookAway(page)
  await expect(page.getByText('认证成功')).toBeVisible()
})

test('a proof of hours whose drawing fails first is paid once, and what is saved can be read', async ({
  open,
  service,
}) => {
  const page = await open({ user: 27, path: 'pages/module_my/timeProof' })
  await page.route('**/proof-seal.png', (route) => route.abort())
  await button(page, '申请时长证明').tap()
  await button(page, '立即支付').tap()
  await button(page, '付款').tap()
  await expect(page.getByText('时长证明绘制失败，请稍后重试')).toBeVisible()

  await page.unroute('**/proof-seal.png')
  const saving = page.waitForEvent('download')
  await button(page, '下载证明').tap()
  const picture = await readFile(await (await saving).path())
  const size = await page.evaluate(
    async (src) => {
      const image = Object.assign(new Image(), { src })
      await image.decode()
      return [image.naturalWidth, image.naturalHeight]
    },
    `data:image/jpeg;base64,${picture.toString('base64')}`,
  )
  expect(size).toEqual([690, 917])
  await expect(page.getByRole('article', { name: '个案时长证明' })).toContainText('兹证明林知夏先生/女士')
  expect(await service.ordered()).toHaveLength(1)
})
