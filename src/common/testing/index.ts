/** What tests stand on. Around each of them runs `everyTest.ts`. */
export { FakeAudio } from './fakeAudio'
export { fakeService } from './fakeService'
export { FakeSocket, newest } from './fakeSocket'
export { openStill } from './openStill'
export { openPageWith, paths, settled } from './pages'
export { ann, ben, lea, signIn } from './people'
export { confirm, told } from './words'
