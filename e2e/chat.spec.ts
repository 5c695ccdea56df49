import { expect, test } from './fixture'
import {
  button,
  chatOf,
  choosePicture,
  expectPage,
  hold,
  input,
  messages,
  placeOf,
  push,
  row,
  said,
  speak,
  write,
} from './steps'

const LIST = 'im/Chat/getPageListV2'

test('two people write, quote, recall, show a picture and speak, and end with the same list', async ({
  open,
  service,
}) => {
  test.setTimeout(60_000)
  const user = await open({ user: 15, as: 'web', path: chatOf(15, 27) })
  const listener = await open({ user: 27, as: 'web', path: chatOf(27, 15) })
  await expect.poll(service.connections).toHaveLength(2)
  await expect(listener.getByText('晚一点也行，灯给你留着。')).toBeInViewport()

  await write(user, '姐姐，睡了吗')
  await expect(listener.getByText('姐姐，睡了吗')).toBeInViewport()
  await hold(listener, messages(listener).last().getByText('姐姐，睡了吗'), button(listener, '引用'))
  await button(listener, '引用').tap()
  await write(listener, '还没有，在等你')
  await expect(messages(user).last()).toContainText('晚风：姐姐，睡了吗')

  await write(user, '没事了')
  await expect(listener.getByText('没事了')).toBeVisible()
  await hold(user, messages(user).last().getByText('没事了'), button(user, '撤回'))
  await button(user, '撤回').tap()
  await expect(listener.getByText('晚风撤回一条消息')).toBeVisible()
  await button(user, '重新编辑').tap()
  await expect(input(user)).toHaveValue('没事了')
  await input(user).fill('')

  await button(user, '更多').tap()
  await choosePicture(user, button(user, '照片'))
  await expect(messages(listener).last().getByRole('button', { name: '查看图片' })).toBeInViewport()

  await button(user, '语音').tap()
  await speak(user)
  const note = messages(listener)
    .last()
    .getByRole('button', { name: /^语音，\d秒$/ })
  await expect(note).toBeInViewport()
  await note.tap()
  await expect(note).toHaveAttribute('aria-pressed', 'true')
  await button(user, '键盘').tap()

  // The sockets are gone: both write on, and neither hears of it.
  await service.control('sockets', { refuse: true, drop: true })
  await write(user, '我去倒杯水')
  await write(listener, '好，慢慢来')
  await write(user, '回来了')
  await expect(listener.getByText('回来了')).toHaveCount(0)

  // One of them loses the whole network, and no word.
  await user.context().setOffline(true)
  await write(user, '我刚断网了')
  await expect(input(user)).toHaveValue('我刚断网了')
  await user.context().setOffline(false)
  await service.control('sockets', { refuse: false })
  await expect(listener.getByText('回来了')).toBeInViewport()
  await button(user, '发送').tap()
  await expect(listener.getByText('我刚断网了')).toBeInViewport()

  const written = (writer: string, partner: string) => [
    `${partner}: 晚一点也行，灯给你留着。`,
    `${writer}: 姐姐，睡了吗`,
    `${partner}: 还没有，在等你晚风：姐姐，睡了吗`,
    `${writer}: [图片]`,
    expect.stringMatching(`^${writer}: \\d″$`),
    `${writer}: 我去倒杯水`,
    `${partner}: 好，慢慢来`,
    `${writer}: 回来了`,
    `${writer}: 我刚断网了`,
  ]
  await expect.poll(async () => (await said(user)).slice(-9)).toEqual(written('我', '林知夏'))
  await expect.poll(async () => (await said(listener)).slice(-9)).toEqual(written('晚风', '我'))
})

test('the last words of somebody who closes the app at once stand in the open chat of the other', async ({
  open,
  service,
}) => {
  const user = await open({ user: 15, as: 'web', path: chatOf(15, 27) })
  const listener = await open({ user: 27, as: 'web', path: chatOf(27, 15) })
  await expect.poll(service.connections).toHaveLength(2)
  const save = 'im/Chat/create'
  await service.control('reply', { path: save, delay: 10_000 })
  await write(user, '我先睡了，晚安')
  await expect.poll(() => service.asked(save)).toHaveLength(1)
  await user.context().close()
  await expect(listener.getByText('我先睡了，晚安')).toBeInViewport()
})

test('what one has begun to write is still there after leaving, a reload and a message of the other', async ({
  open,
  service,
}) => {
  const page = await open({ user: 15, as: 'web', path: 'pages/home/home' })
  const enter = () => push(page, chatOf(15, 27))
  await enter()
  await input(page).fill('其实我今天')
  await button(page, '返回').tap()
  await expect(input(page)).toHaveCount(0)
  await enter()
  await expect(input(page)).toHaveValue('其实我今天')

  await expect.poll(service.connections).toHaveLength(1)
  const frame = { type: 'text', msg: '慢慢说', tid: 27, fid: 15, push_mid: 200_001 }
  await service.control('frame', { to: 15, frame })
  await expect(page.getByText('慢慢说')).toBeInViewport()
  await page.reload()
  await expect(input(page)).toHaveValue('其实我今天')
})

test('a word that the keyboard is still composing is kept and sent', async ({ open }) => {
  const page = await open({ user: 15, as: 'web', path: chatOf(15, 27) })
  await input(page).fill('晚安，')
  const keyboard = await page.context().newCDPSession(page)
  await keyboard.send('Input.imeSetComposition', { text: '林溪', selectionStart: 2, selectionEnd: 2 })
  await button(page, '发送').tap()
  await expect(page.getByText('晚安，林溪')).toBeInViewport()
  await expect(input(page)).toHaveValue('')
})

test('of thirty unread texts each can be read, also when some of them come late', async ({ open, service }) => {
  const chat = await service.look('conversations.903')
  const texts = Array.from({ length: 30 }, (_, at) => `第${at + 1}句`)
  const unread = texts.map((content, at) => ({ ...chat.messages.at(-1), mid: 200_000 + at, content, is_read: 0 }))
  await service.control('scene', { set: { conversations: { 903: { messages: [...chat.messages, ...unread] } } } })
  const olderPage = { path: LIST, when: { page: 2 } }
  await service.control('reply', { ...olderPage, status: 502, times: 0 })

  const page = await open({ user: 15, as: 'web', path: chatOf(15, 27) })
  const text = (content: string) => page.getByText(content, { exact: true })
  await expect(text('第30句')).toBeInViewport()
  await text('第11句').scrollIntoViewIfNeeded()
  const retry = page.getByText('点击重试')
  await expect(retry).toBeVisible()
  await expect(text('第10句')).toHaveCount(0)
  await service.control('reply', { ...olderPage, clear: true })
  await retry.tap()

  const lines = ['晚一点也行，灯给你留着。', ...texts].map((text) => `林知夏: ${text}`)
  await expect.poll(async () => (await said(page)).slice(-31)).toEqual(lines)
  // Whoever was reading reads on where they were.
  await expect(text('第11句')).toBeInViewport()
  await text('第1句').scrollIntoViewIfNeeded()
  await expect(text('第1句')).toBeInViewport()
})

test('what stands far up in an open chat is read and recalled there too', async ({ open, service }) => {
  const user = await open({ user: 15, as: 'web', path: chatOf(15, 27) })
  const listener = await open({ user: 27, as: 'web', path: chatOf(27, 15) })
  await expect.poll(service.connections).toHaveLength(2)
  await write(user, '其实我骗了你')
  for (let at = 1; at <= 24; at++) await write(user, `第${at}句`)
  await expect(listener.getByText('第24句')).toBeInViewport()
  await write(listener, '我都看到了')
  await expect(user.getByText('我都看到了')).toBeInViewport()
  await expect(messages(user).getByText('未读')).toHaveCount(0)

  await hold(user, user.getByText('其实我骗了你'), button(user, '撤回'))
  await button(user, '撤回').tap()
  await expect(listener.getByText('其实我骗了你')).toHaveCount(0)
})

test('a menu stays open beside its message while the partner writes on', async ({ open, service }) => {
  const page = await open({ user: 15, as: 'web', path: chatOf(15, 27) })
  await expect.poll(service.connections).toHaveLength(1)
  const pressed = page.getByText('晚一点也行，灯给你留着。', { exact: true })
  await hold(page, pressed, button(page, '引用'))
  const place = await placeOf(pressed)
  const reads = (await service.asked(LIST)).length
  for (let at = 1; at < 6; at++) {
    const frame = { type: 'text', msg: `第${at}句`, tid: 27, fid: 15, push_mid: 200_000 + at }
    await service.control('frame', { to: 15, frame })
  }
  // The chat reads again what is new.
  await expect.poll(async () => (await service.asked(LIST)).length).toBeGreaterThan(reads)
  expect(await placeOf(pressed)).toEqual(place)
  await button(page, '引用').tap()
  await expect(page.getByText('第5句', { exact: true })).toBeInViewport()
})

test('a message moves nobody who reads further up, and an own one leads back to the end', async ({ open, service }) => {
  const page = await open({ user: 15, as: 'web', path: chatOf(15, 27) })
  await expect(page.getByText('晚一点也行，灯给你留着。')).toBeInViewport()
  await expect.poll(service.connections).toHaveLength(1)
  const read = page.getByText('姐姐，你还在吗')
  await read.scrollIntoViewIfNeeded()
  const place = await placeOf(read)
  await service.control('frame', {
    to: 15,
    frame: { type: 'text', msg: '喝口水', tid: 27, fid: 15, push_mid: 200_001 },
  })
  await expect(page.getByText('喝口水')).toHaveCount(1)
  expect(await placeOf(read)).toEqual(place)

  await write(page, '在的')
  await expect(page.getByText('在的', { exact: true })).toBeInViewport()
})

test('who scrolls up at once stays there while older messages come in above, also where the browser keeps no place', async ({
  open,
}) => {
  const page = await open({ user: 15, as: 'ios', path: 'pages/recommended/recommended' })
  await expect(row(page, '林知夏')).toBeVisible()
  await page.addStyleTag({ content: '* { overflow-anchor: none !important }' })
  const late = await page.evaluateHandle(() => {
    const waiting: (() => void)[] = []
    window.requestIdleCallback = (run) => waiting.push(run as () => void)
    return waiting
  })
  await row(page, '林知夏').tap()
  await expect(messages(page).last()).toBeInViewport({ ratio: 1 })
  const drawn = await messages(page).count()
  await page.getByRole('log').evaluate((log) => log.parentElement?.scrollBy({ top: -80, behavior: 'instant' }))
  const place = await placeOf(messages(page).last())
  await late.evaluate((waiting) => {
    for (const run of waiting) run()
  })
  await expect.poll(() => messages(page).count()).toBeGreaterThan(drawn)
  expect((await placeOf(messages(page).last()))?.y).toBeCloseTo(place?.y ?? 0, 0)
})

test('a partner learns nothing through a picture, a sound or a head on another host', async ({ open, service }) => {
  const spy = 'https://elsewhere.test'
  const sent = [
    { mid: 1, type: 2, content: `${spy}/picture.png` },
    { mid: 2, type: 12, quote_id: 1, content: '看看' },
    { mid: 3, type: 3, content: `${spy}/sound.mp3`, duration: 3000 },
    { mid: 4, type: 1, content: `<img src="${spy}/emoji.png">` },
  ].map((message) => ({ from: 27, to: 15, sub_type: 'message', timestamp: 1_750_000_000, is_read: 0, ...message }))
  const headimg = `${spy}/head.png`
  await service.control('scene', { set: { people: { 27: { headimg } }, conversations: { 903: { messages: sent } } } })

  const page = await open({ user: 15, as: 'web', path: 'pages/my/my' })
  const asked: string[] = []
  page.on('request', (request) => asked.push(request.url()))
  await page.evaluate(() => velqa.pages.switchTab('pages/recommended/recommended'))
  await page.getByText('林知夏').tap()
  await button(page, '查看图片').tap()
  await page.getByRole('dialog').tap()
  await button(page, '语音，3秒').tap()
  await expect(messages(page).last()).toContainText('<img')
  // By then the chat has asked for all that it shows.
  await write(page, '看到了')
  await expect(page.getByText('看到了')).toBeVisible()
  expect(asked.filter((address) => !address.startsWith(service.url) && !address.startsWith('data:'))).toEqual([])
})

test('what lies over a chat is opened by a double tap too, and a back closes it before the chat', async ({ open }) => {
  const page = await open({ user: 15, as: 'web' })
  await push(page, chatOf(15, 27))
  for (const name of [/^立即通话/, /^赏$/]) {
    await page.getByRole('button', { name }).dblclick()
    await expect(page.getByRole('dialog')).toBeVisible()
    await page.goBack()
    await expect(page.getByRole('dialog')).toHaveCount(0)
  }
  await button(page, '更多').click()
  await expect(button(page, '照片')).toBeVisible()
  await page.goBack()
  await expect(button(page, '照片')).toHaveCount(0)
  await expectPage(page, 'pages/module_utterance/chat')
  await page.goBack()
  await expectPage(page, 'pages/home/home')
})
