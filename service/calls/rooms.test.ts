/*
 * Tests the rooms over real sockets on a local server, with a landlord that ignores every move and
 * grants 40 s of patience. Each test gets a listening server on a free port, while the rooms
 * object is shared by the whole file.
 */
import { once } from 'node:events'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { Rooms } from './rooms'

const server = createServer()
const rooms = new Rooms(server, { follow() {}, patience: () => 40_000 })

beforeEach(async () => {
  // Only the timeouts are faked. The sockets need the rest of the runtime to go on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await once(server.listen(0, '127.0.0.1'), 'listening')
})

afterEach(() => {
  vi.useRealTimers()
  rooms.close()
  server.close()
})

/**
 * Waits for the first message, which greets whoever comes in, so the person surely has a seat when
 * this returns.
 */
async function enter(person: string) {
  const { port } = server.address() as AddressInfo
  const socket = new WebSocket(`ws://127.0.0.1:${port}/rooms/night?person=${person}`)
  const heard: unknown[] = []
  socket.on('message', (data) => heard.push(JSON.parse(String(data))))
  await once(socket, 'message')
  return { socket, heard }
}

test('somebody without a network keeps their place for 40 s', async () => {
  const { heard } = await enter('15')
  const lose = async () => {
    const { socket } = await enter('27')
    socket.close(4000)
    await once(socket, 'close')
  }
  // Lost at 0 s and again at 39 s. Coming back in between stops the first timer, so at 78 s the
  // second has run for only 39 s, and one more second brings the end.
  await lose()
  await vi.advanceTimersByTimeAsync(39_000)
  await lose()
  await vi.advanceTimersByTimeAsync(39_000)
  expect(heard).toEqual([{ type: 'entered', people: [] }])
  await vi.advanceTimersByTimeAsync(1000)
  await vi.waitFor(() => expect(heard.at(-1)).toEqual({ type: 'went', from: '27', why: 'lost' }))
})
