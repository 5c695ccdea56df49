import type { CallEngine, CallListeners, Relay, RoomEntry } from '..'
import { openCamera } from './devices'
import type { Own } from './link'
import { Screens } from './screens'
import { Sounds } from './sounds'
import { Stay } from './stay'

/** One's own picture is drawn under no name. */
const SELF = ''

export class Engine implements CallEngine {
  private readonly own: Own = {
    microphone: null,
    sounds: null,
    camera: null,
    isMicrophoneOn: true,
    isLoudspeakerOn: false,
  }
  private readonly screens = new Screens()
  private stay?: Stay
  private sounds?: Sounds
  private isFront = true
  private isDestroyed = false

  constructor(
    private readonly listeners: CallListeners,
    private readonly removed: string | number,
  ) {}

  async join(entry: RoomEntry) {
    if (this.isDestroyed) throw new Error('This engine has done its work')
    this.stay?.end()
    this.stay = new Stay(entry, this.own, this.screens, this.listeners, this.removed)
    await this.stay.begin()
    return this.own.microphone !== null
  }

  async leave() {
    this.stay?.end()
    this.stay = undefined
  }

  async destroy() {
    this.isDestroyed = true
    await this.leave()
    this.own.camera?.stop()
    this.sounds?.close()
    this.screens.remove()
  }

  async setMicrophone(isOn: boolean) {
    const { microphone } = this.own
    this.own.isMicrophoneOn = isOn
    if (microphone) microphone.enabled = isOn
    return isOn
  }

  async setLoudspeaker(isOn: boolean) {
    this.own.isLoudspeakerOn = isOn
    for (const link of this.links) link.adjustVolume()
    return isOn
  }

  async setCamera(isOn: boolean) {
    // A phone opens one camera at a time.
    this.own.camera?.stop()
    this.own.camera = null
    const camera = isOn && !this.isDestroyed ? await openCamera(this.isFront) : null
    if (this.isDestroyed) camera?.stop()
    else this.own.camera = camera
    this.screens.show(SELF, this.own.camera, this.isFront)
    await Promise.all(this.links.map((link) => link.send('camera')))
    this.stay?.send({ type: 'picture', isSeen: this.own.camera !== null })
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
    this.sounds ??= new Sounds()
    this.own.sounds = this.sounds.track
    await Promise.all(this.links.map((link) => link.send('sounds')))
    try {
      await this.sounds.play(address, () => this.listeners.sound('ended'))
      this.listeners.sound('started')
    } catch {
      this.listeners.sound('failed')
    }
  }

  async stopSounds() {
    this.sounds?.stop()
  }

  async sendMessage(text: string, to: string) {
    if (to) this.stay?.send({ type: 'message', text, to })
  }

  async startRelay({ id, address }: Relay) {
    this.listeners.relay(id, this.stay && address ? 'started' : 'failed')
  }

  async changeRelay(id: string) {
    this.listeners.relay(id, 'changed')
  }

  async stopRelay(id: string) {
    this.listeners.relay(id, 'stopped')
  }

  private get links() {
    return [...(this.stay?.links.values() ?? [])]
  }
}
