/*
 * Runs calls in one window. Each join makes a new Stay, while one's own tracks, the switches and
 * the screens belong to the engine and outlast it. Changes are written to the shared `own` first
 * and then sent over the links of the current stay, if there is one. After destroy no further join
 * is possible.
 */
import type { CallEngine, CallListeners, Relay, RoomEntry } from '..'
import { openCamera } from './devices'
import type { Own } from './link'
import { Screens } from './screens'
import { Sounds } from './sounds'
import { Stay } from './stay'

/** One's own picture is drawn under no name. */
const SELF = ''

export class Engine implements CallEngine {
  /**
   * Every stay is given this same object, so its fields are changed in place.
   */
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
  private hasMicrophone = true
  private isFront = true
  /** Counts what was asked of the camera: whatever opens for an earlier wish is closed again. */
  private wishes = 0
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
    // Nothing in this class opens the microphone, so whether there is one can be read only after
    // the stay has begun.
    this.hasMicrophone = this.own.microphone !== null
    return this.hasMicrophone
  }

  async leave() {
    this.stay?.end()
    this.stay = undefined
  }

  async destroy() {
    this.isDestroyed = true
    await this.leave()
    // This also counts as a new wish, so a camera that is still opening is stopped when it
    // arrives.
    this.closeCamera()
    this.sounds?.close()
    this.screens.remove()
  }

  async setMicrophone(isOn: boolean) {
    const { microphone } = this.own
    this.own.isMicrophoneOn = isOn
    if (microphone) microphone.enabled = isOn
    // Without a microphone the answer stays false, even when it was to be switched on.
    return isOn && this.hasMicrophone
  }

  async setLoudspeaker(isOn: boolean) {
    this.own.isLoudspeakerOn = isOn
    for (const link of this.links) link.adjustVolume()
    return isOn
  }

  async setCamera(isOn: boolean) {
    // A phone opens one camera at a time.
    const wish = this.closeCamera()
    const camera = isOn && !this.isDestroyed ? await openCamera(this.isFront) : null
    // Switched on and at once off again, the wishes are 1 and 2. When the camera of wish 1 opens,
    // 1 is no longer the latest, so it is stopped and never becomes one's own.
    if (wish === this.wishes) this.own.camera = camera
    else camera?.stop()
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
    this.sounds ??= new Sounds((state) => this.listeners.sound(state))
    this.own.sounds = this.sounds.track
    // The links get the track before the sound starts, so that its beginning can be sent too.
    await Promise.all(this.links.map((link) => link.send('sounds')))
    await this.sounds.play(address)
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

  private closeCamera() {
    this.own.camera?.stop()
    this.own.camera = null
    // The new number is the caller's wish, to be compared again after waiting.
    return ++this.wishes
  }

  private get links() {
    return [...(this.stay?.links.values() ?? [])]
  }
}
