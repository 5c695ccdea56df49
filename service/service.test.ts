// @vitest-environment node
import { createHmac, randomUUID } from 'node:crypto'
import { once } from 'node:events'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { type RunningService, startService } from './start'

/**
 * All tests share this one service. `beforeEach` renews the world and clears reply rules, recorded
 * requests and connections, so a test can rely on those. Tokens outlive it, which is why a test
 * may meet a log-in made by an earlier one.
 */
let service: RunningService
beforeAll(async () => {
  service = await startService({ port: 0, socketPort: 0 })
})
afterAll(() => service.close())
beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  await control('scene')
  await control('reply', { clear: true })
  await control('requests', { clear: true })
  await control('sockets', { drop: true, refuse: false })
})

// biome-ignore lint/suspicious/noExplicitAny: every control answers with a record of its own
async function control(name: string, fields: object = {}): Promise<any> {
  const response = await fetch(`${service.url}/control/${name}`, { method: 'POST', body: JSON.stringify(fields) })
  return response.json()
}

/** Signs as the app does. */
async function ask(path: string, fields: object = {}, { token = '', key = 'StandInKeyForLocalUseOnly001' } = {}) {
  // Turned into text once, because the signature covers this exact string and the same string has
  // to be sent.
  const body = JSON.stringify(fields)
  const signed = {
    app_package: 'app.velqa',
    appid: 'standin01',
    body,
    client_type: '3',
    nonce: randomUUID().slice(0, 12),
    timestamp: '1767225600',
    uid: '57',
    version: '3.1.0',
  }
  // Gives `app_package=…&appid=…&body=…` and so on, in the order in which `signed` lists its keys,
  // so moving a key there changes the signature. The token is sent as a header but is not signed.
  const text = Object.entries(signed).map((pair) => pair.join('='))
  const headers = {
    token,
    'x-app-package': signed.app_package,
    'x-app-id': signed.appid,
    'x-client-type': signed.client_type,
    'x-nonce': signed.nonce,
    'x-timestamp': signed.timestamp,
    'x-uid': signed.uid,
    'x-version': signed.version,
    'x-signature': createHmac('sha256', key).update(text.join('&')).digest('hex'),
  }
  const response = await fetch(`${service.url}/api/v1/${path}`, { method: 'POST', headers, body })
  return { status: response.status, ...(await response.json()) }
}

/**
 * The whole way in by phone: ask for a code, read it through the `code` control in place of an
 * SMS, and log in with it. Unlike the `login` control, which hands out the token already in force,
 * this ends the person's earlier log-in.
 */
async function signIn(phone: string): Promise<string> {
  await ask('system/Sms/getCode', { phone, type: 'login' })
  const { code } = await control('code', { phone })
  const { data } = await ask('user/User/phoneLogin', { phone, code })
  return data.token
}

test('only a request with the right signature is heard', async () => {
  expect(await ask('system/Sms/getConfig')).toMatchObject({ code: 1, data: { captcha: false } })
  expect(await ask('system/Sms/getConfig', {}, { key: 'another' })).toMatchObject({ code: 0, msg: /签名/ })
  const { requests } = await control('requests', { path: 'Sms/getConfig' })
  expect(requests).toMatchObject([
    { path: '/api/v1/system/Sms/getConfig', method: 'POST', body: '{}', signed: true },
    { signed: false },
  ])
})

test('a body that no phone would send is refused, and kept nowhere', async () => {
  const send = (size: number) =>
    fetch(`${service.url}/api/v1/system/Sms/getConfig`, { method: 'POST', body: Buffer.alloc(size, 'a') })
  expect((await send(21 * 1024 ** 2)).status).toBe(413)
  // Neither JSON nor signed, yet small enough, so the status is 200 and the body is recorded. Only
  // the size differs between the two calls, and the limit lies somewhere between them.
  expect((await send(1024)).status).toBe(200)
  const { requests } = await control('requests')
  expect(requests).toMatchObject([{ body: 'a'.repeat(1024) }])
})

test('a log-in ends the earlier one; what visitors see needs no token, what belongs to one account does', async () => {
  const { token: earlier } = await control('login', { id: 15 })
  expect((await control('login', { id: 15 })).token).toBe(earlier)
  const token = await signIn('13800000015')
  // A token replaced by a later log-in answers 409, which tells it apart from one that was never
  // given out, 401. The public path needs no token but still refuses a made-up one.
  const codes: [string, string, number][] = [
    ['user/Bill/purse', token, 1],
    ['user/Bill/purse', earlier, 409],
    ['user/Bill/purse', 'made-up', 401],
    ['user/Bill/purse', '', 401],
    ['system/System/getSystemV2', '', 1],
    ['system/System/getSystemV2', 'made-up', 401],
  ]
  for (const [path, given, code] of codes) expect(await ask(path, {}, { token: given }), path).toMatchObject({ code })
  await ask('user/User/logout', {}, { token })
  expect(await ask('user/Bill/purse', {}, { token })).toMatchObject({ code: 401 })
})

test('a path that nobody has written answers 404 and is listed', async () => {
  expect(await ask('order/Nothing/here')).toMatchObject({ status: 404 })
  expect((await control('gaps')).paths).toContain('/api/v1/order/Nothing/here')
  await control('reply', { path: 'Nothing/here', data: { id: 1 } })
  expect(await ask('order/Nothing/here')).toEqual({ status: 200, code: 1, msg: '', data: { id: 1 } })
})

test('rules decide the next replies in their order, and a request made to fail leaves no trace', async () => {
  const { token } = await control('login', { id: 15 })
  const purse = () => ask('user/Bill/purse', {}, { token })
  // The next four requests use up these rules in turn: the first gets 402 on top of its real data,
  // the following two the merged gift, the fourth 503. A rule without `times` counts for one
  // request.
  await control('reply', { path: 'Bill/purse', when: null, code: 402, msg: '余额不足' })
  await control('reply', { path: 'Bill/purse', merge: { gift: 3 }, times: 2 })
  await control('reply', { path: '', status: 503, times: 0 })
  expect(await purse()).toMatchObject({ code: 402, msg: '余额不足', data: { money: 100 } })
  expect((await purse()).data).toMatchObject({ money: 100, gift: 3 })
  expect((await purse()).data).toMatchObject({ money: 100, gift: 3 })
  expect(await purse()).toMatchObject({ status: 503 })
  await control('reply', { clear: true, path: '' })
  expect((await purse()).data).not.toHaveProperty('gift')

  await control('reply', { path: 'insertUserSetup', when: { type: 2 }, code: 0, msg: '保存失败' })
  const save = (type: number) => ask('user/UserSetup/insertUserSetup', { type, state: 0 }, { token })
  expect(await save(1)).toMatchObject({ code: 1 })
  // Without the rule, the handler would store `2: 0` here. The settings read next hold type 1
  // alone, so a forced failure leaves the world as it was.
  expect(await save(2)).toMatchObject({ code: 0, msg: '保存失败' })
  expect((await control('world', { path: 'people.15.settings' })).value).toEqual({ 1: 0 })

  await control('reply', { path: 'purse', cut: true })
  await expect(purse()).rejects.toThrow()
})

test('a scene is a fresh world with changes; tokens stay', async () => {
  const { token } = await control('login', { id: 15 })
  await control('scene', { set: { people: { 15: { coins: 5 } }, switches: { captcha: true } } })
  expect(await ask('user/Bill/purse', {}, { token })).toMatchObject({ data: { money: 5 } })
  expect(await ask('system/Sms/getCode', { phone: '13800000015', type: 'login' })).toMatchObject({ code: 0 })
  const { data } = await ask('system/Sms/verifyCaptcha', { CaptchaVerifyParam: 'slid' })
  // Both requests carry the same `request_id`, and `takeTicket` removes it on first use, so one
  // gets a code and the other is refused.
  const codes = [1, 0].map(async (code) => {
    const reply = await ask('system/Sms/getCode', { phone: '13800000015', type: 'login', ...data })
    expect(reply, 'one captcha pays for one code').toMatchObject({ code })
  })
  await Promise.all(codes)
})

test('a phone that has an account takes over the log-in that wants to bind it', async () => {
  const { data } = await ask('user/UserAuth/wechatAppV2', { code: 'wechat-31' })
  expect(data.user).toMatchObject({ id: 31, is_phone: 0 })
  await ask('system/Sms/getCode', { phone: '13800001001', type: 'binding' })
  const { code } = await control('code', { phone: '13800001001' })
  const bound = await ask('user/User/update', { phone: '13800001001', sms_code: code }, { token: data.token })
  // The answer carries the user and token of the account that owns the number, 1001, not of 31 who
  // asked. The next line shows that this token works.
  expect(bound).toMatchObject({ code: 407, data: { user: { id: 1001 } } })
  expect(await ask('user/Bill/purse', {}, { token: bound.data.token })).toMatchObject({ code: 1 })
})

test('frames reach all connections of a person, under the name of the bound sender', async () => {
  const [me, partner, second] = [await connect(15), await connect(27), await connect(27)]
  const stranger = await connect(27, { token: 'made-up' })
  expect(stranger.frames[1]).toEqual({ type: 'bind_error', client_id: stranger.client_id })

  me.tell({ type: 'text', tid: 1001, fid: 27, text: '在吗', chat_key: 'a1', push_mid: 7 })
  // The sender claimed to be 1001, but the frame arrives with `tid` 15, the person bound to the
  // connection. What was sent as `text` arrives as `msg`.
  const heard = { type: 'text', tid: 15, fid: 27, msg: '在吗', chat_key: 'a1', push_mid: 7 }
  await vi.waitFor(() => expect([partner.frames[1], second.frames[1]]).toEqual([heard, heard]))
  expect(stranger.frames).toHaveLength(2)

  const { open } = await control('sockets', { drop: 27 })
  // The stranger asked for 27 but was never bound, so it is listed as 0 and survives the drop of
  // 27.
  expect(open.map(({ id }: { id: number }) => id).sort()).toEqual([0, 15])
})

test('a log-in elsewhere is told to the old connection, which hears nothing more', async () => {
  const old = await connect(15)
  await signIn('13800000015')
  await vi.waitFor(() => expect(old.frames[1]).toMatchObject({ type: 'kick_out', msg: expect.stringMatching(/./) }))
  await control('frame', { to: 15, frame: { type: 'message' } })
  const present = await connect(15)
  await control('frame', { to: 15, frame: 'no json' })
  // `frames` takes only what starts with a brace, so this text shows up in `raw` alone. Waiting
  // for it gives the earlier frame time to reach the old connection, if that were still served.
  await vi.waitFor(() => expect(present.raw).toContain('no json'))
  expect(old.frames).toHaveLength(2)
})

test('a connection ends after three missed beats', async () => {
  // Replaced before `connect`, so that the service, which runs in this same process, times the
  // connection on the fake clock. Only these two functions are faked, so sockets and requests go
  // on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { socket, tell } = await connect(15)
  vi.advanceTimersByTime(17_000)
  tell({ type: 'beat', tid: 15, fid: 0, text: 'beat' })
  await vi.waitFor(async () => expect((await control('sockets')).frames.at(-1)).toMatchObject({ type: 'beat' }))
  // About 34 seconds since connecting but only 17 since the beat, so the connection still stands.
  // One more silent second ends it.
  vi.advanceTimersByTime(17_000)
  expect((await control('sockets')).open).toHaveLength(1)
  vi.advanceTimersByTime(1000)
  vi.useRealTimers()
  // If the socket has closed already, `once` would wait for an event that does not come again.
  if (socket.readyState !== socket.CLOSED) await once(socket, 'close')
  expect((await control('sockets')).open).toEqual([])
})

test('a call lasts as long as both are in its room and there are coins for it', async () => {
  // Minutes of 100 ms let the coins run out on the real clock, within the one second that
  // `vi.waitFor` allows by default.
  await control('scene', { set: { minute_ms: 100, people: { 15: { coins: 5 } } } })
  const [me, partner] = [await connect(15), await connect(27)]
  const [{ token }, { token: answerer }] = [await control('login', { id: 15 }), await control('login', { id: 27 })]
  await ask('order/Order/create', { service_id: 2700 }, { token })
  const { data } = await ask('rtc/CallLog/createV2', { receiver_uid: 27, type: 0 }, { token })
  await vi.waitFor(() => expect(partner.frames[1]).toEqual({ type: 'yunxin_called' }))
  await ask('rtc/CallLog/answer', { channel_name: data.channelName }, { token: answerer })

  const rooms = [15, 27].map((id) => new WebSocket(`${service.url}/rooms/${data.channelName}?person=${id}`))
  await vi.waitFor(() => expect(partner.frames[2]).toMatchObject({ type: 'yunxin_call_cancel' }))
  // The greeting in front is left out. Only the caller is warned of the last minute: the partner's
  // third frame is already the cancel.
  expect(me.frames.slice(1)).toEqual([
    { type: 'yunxin_last_minute' },
    { type: 'yunxin_call_cancel', msg: '余额不足，通话结束' },
  ])
  expect((await control('world', { path: 'people.15.coins' })).value).toBe(1)
  for (const room of rooms) room.close()
})

/** A phone with the app: it answers `init` with its bind frame. */
async function connect(id: number, changes: object = {}) {
  const { token } = await control('login', { id })
  const socket = new WebSocket(`ws://127.0.0.1:${service.socketPort}`)
  const raw: string[] = []
  const frames: Record<string, unknown>[] = []
  const tell = (frame: object) => socket.send(JSON.stringify(frame))
  // Settles on the second frame or on the pong, whichever comes first, so a bind that gets no
  // answer does not block the test. Further calls of `resolve` do nothing.
  const isBound = new Promise<void>((resolve) => {
    socket.on('message', (data) => {
      raw.push(String(data))
      if (!raw.at(-1)?.startsWith('{')) return
      frames.push(JSON.parse(String(data)))
      if (frames.length > 1) return resolve()
      // `changes` comes last so that a test can override the bind, for example with a made-up
      // token.
      tell({ type: 'bind', uid: id, client_id: frames[0].client_id, client_type: 3, token, ...changes })
      // The answer to a ping comes after the bind frame has been read.
      socket.ping()
    })
    socket.on('pong', resolve)
  })
  await isBound
  return { socket, raw, frames, tell, client_id: frames[0].client_id }
}
