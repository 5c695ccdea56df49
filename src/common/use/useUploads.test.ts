import { expect, test } from 'vitest'
import { useUploads } from './useUploads'

const settled = () => new Promise((done) => setTimeout(done))

function openUploads() {
  const arrive = new Map<string, (path?: string) => void>()
  const files = useUploads({
    send: (file) => new Promise((resolve) => arrive.set(file, resolve)),
    toAddress: (path) => `https://pictures.example${path}`,
  })
  return Object.assign(files, { arrive: (file: string, path?: string) => arrive.get(file)?.(path) })
}

test('saving waits for what still runs and keeps the order in which files were chosen', async () => {
  const files = openUploads()
  const { add, finish, arrive } = files
  files.value = ['/old.jpg']
  add(['a', 'b'])
  let saved: string[] | undefined
  finish().then((paths) => (saved = paths))

  arrive('b', '/b.jpg')
  await settled()
  expect(saved).toBeUndefined()
  add(['c'])
  arrive('a', '/a.jpg')
  await settled()
  expect(saved).toBeUndefined()
  arrive('c', '/c.jpg')
  await settled()
  expect(saved).toEqual(['/old.jpg', '/a.jpg', '/b.jpg', '/c.jpg'])
})

test('a failed upload keeps the save back until it is sent again or removed', async () => {
  const { uploads, add, finish, retry, remove, arrive } = openUploads()
  add(['a', 'b'])
  arrive('a')
  arrive('b', '/b.jpg')
  expect(await finish()).toBeUndefined()
  expect(uploads.map(({ state }) => state)).toEqual(['failed', 'done'])

  retry(uploads[0])
  arrive('a')
  expect(await finish()).toBeUndefined()
  remove(uploads[0])
  expect(await finish()).toEqual(['/b.jpg'])
})
