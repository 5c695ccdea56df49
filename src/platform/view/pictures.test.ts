import { expect, test, vi } from 'vitest'
import { setNetwork } from '@/platform/device/network'
import { askForLostPictures, retryPictures } from './pictures'

test('a picture that does not come is tried ten more times, again once the network is back, and once when somebody asks', async () => {
  vi.useFakeTimers()
  retryPictures()
  const picture = document.body.appendChild(document.createElement('img'))
  picture.src = 'https://pictures.example/1.png'
  Object.defineProperty(picture, 'complete', { value: true })
  const ask = vi.spyOn(picture, 'src', 'set')
  const fail = async () => {
    picture.dispatchEvent(new Event('error'))
    await vi.advanceTimersByTimeAsync(200)
  }

  for (let time = 0; time < 15; time++) await fail()
  expect(ask).toHaveBeenCalledTimes(10)

  setNetwork('none')
  await fail()
  expect(ask).toHaveBeenCalledTimes(10)
  setNetwork('wifi')
  expect(ask).toHaveBeenCalledTimes(11)
  await fail()
  expect(ask).toHaveBeenCalledTimes(12)
  for (let time = 0; time < 15; time++) await fail()
  expect(ask).toHaveBeenCalledTimes(21)
  askForLostPictures()
  await fail()
  expect(ask).toHaveBeenCalledTimes(22)
})
