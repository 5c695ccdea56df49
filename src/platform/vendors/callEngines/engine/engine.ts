import type { CallEngine, CallListeners, Relay, RoomEntry } from '..'
import { Screens } from './screens'
import { Sounds } from './sounds'
import type { Devices, Own, Stay, Surroundings } from './stay'

/** One's own picture is drawn under no name. */
const SELF = ''

/** Holds microphone, camera and pictures, whichever vendor carries the call. */
export class Engine implements CallEngine {
  private readonly own: Own = { microphone: null, sounds: null, camera: null, isLoudspeakerOn: false }
  private readonly screens = new Screens()
  private readonly listeners: CallListeners
  private stay?: Stay
  private sounds?: Sounds
  private isMicrophoneOn = true
  private hasMicrophone = true
  private isFront = true
  /** Counts what was asked of the camera: whatever opens for an earlier wish is closed again. */
  private wishes = 0
  private isDestroyed = false

  constructor(
    listeners: CallListeners,
    private readonly devices: Devices,
    private readonly openStay: (surroundings: Surroundings) => Stay,
  ) {
    this.listeners = Object.assign(Object.create(listeners) as CallListeners, {
      connection: (...[state, reason]: Parameters<CallListeners['connection']>) => {
        if (state === 'ended') this.leave()
        listeners.connection(state, reason)
      },
    })
  }

  async join(entry: RoomEntry) {
    if (this.isDestroyed) throw new Error('This engine has done its work')
    const hasLeft = this.leave()
    const { own, screens, listeners } = this
    const stay = this.openStay({ entry, own, screens, listeners })
    this.stay = stay

    await hasLeft
    const microphone = await this.devices.openMicrophone()
    if (this.stay !== stay) {
      microphone?.stop()
      throw leftBefore()
    }
    own.microphone = microphone
    this.hasMicrophone = microphone !== null
    if (microphone) microphone.enabled = this.isMicrophoneOn
    try {
      await stay.begin()
    } catch (error) {
      if (this.stay === stay) await this.leave()
      throw error
    }
    if (this.stay !== stay) throw leftBefore()
    return this.hasMicrophone
  }

  async leave() {
    const { stay, own } = this
    this.stay = undefined
    own.microphone?.stop()
    own.microphone = null
    await stay?.end()
  }

  async destroy() {
    this.isDestroyed = true
    this.closeCamera()
    this.sounds?.close()
    this.screens.remove()
    await this.leave()
  }

  async setMicrophone(isOn: boolean) {
    const { microphone } = this.own
    this.isMicrophoneOn = isOn
    if (microphone) microphone.enabled = isOn
    return isOn && this.hasMicrophone
  }

  async setLoudspeaker(isOn: boolean) {
    this.own.isLoudspeakerOn = isOn
    this.stay?.adjustVolume()
    return isOn
  }

  async setCamera(isOn: boolean) {
    // A phone opens one camera at a time.
    const wish = this.closeCamera()
    const camera = isOn && !this.isDestroyed ? await this.devices.openCamera(this.isFront) : null
    if (wish === this.wishes) this.own.camera = camera
    else camera?.stop()
    this.screens.show(SELF, this.own.camera, this.isFront)
    await this.stay?.send('camera')
    return this.own.camera !== null
  }

  async setFrontCamera(isFront: boolean) {
    this.isFront = isFront
    if (this.own.camera) await this.setCamera(true)
    return isFront
  }

  draw(place: Element, person = SELF) {
    this.screens.move(person, place)
  }

  async playSound(address: string) {
    if (this.isDestroyed) return
    this.sounds ??= new Sounds((state) => this.followSound(state))
    await this.sounds.play(address)
  }

  async stopSounds() {
    this.sounds?.stop()
  }

  async sendMessage(text: string, to: string) {
    if (to) await this.stay?.sendMessage(text, to)
  }

  async startRelay(relay: Relay) {
    if (relay.address && this.stay?.startRelay) await this.stay.startRelay(relay)
    else this.listeners.relay(relay.id, 'failed')
  }

  async changeRelay(id: string, people: string[]) {
    await this.stay?.changeRelay?.(id, people)
  }

  async stopRelay(id: string) {
    await this.stay?.stopRelay?.(id)
  }

  /** It goes into the call only while it sounds: by itself the microphone is heard best. */
  private followSound(state: Parameters<CallListeners['sound']>[0]) {
    this.own.sounds = state === 'started' ? (this.sounds?.track ?? null) : null
    this.stay?.send('sounds').catch((error) => this.listeners.note('sounds', error))
    this.listeners.sound(state)
  }

  private closeCamera() {
    this.own.camera?.stop()
    this.own.camera = null
    return ++this.wishes
  }
}

const leftBefore = () => new Error('The room was left before it was entered')
