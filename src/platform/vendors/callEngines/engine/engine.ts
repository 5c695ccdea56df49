import type { CallEngine, CallListeners, Relay, RoomEntry } from '..'
import { inOrder } from './news'
import { Screens } from './screens'
import { Sounds } from './sounds'
import type { Devices, Own, Stay, Surroundings, Track } from './stay'
import { whenTaken } from './taken'

/** One's own picture is drawn under no name. */
const SELF = ''
/** Where there is no earpiece. */
const QUIET = 0.4
/** By themselves some vendors would try for ever. */
const LONGEST_JOIN_MS = 30_000
/** Without a network some never get to say goodbye. */
const LONGEST_LEAVE_MS = 3000

/** Holds microphone, camera and pictures, whichever vendor carries the call. */
export class Engine implements CallEngine {
  private readonly own: Own = { microphone: null, sounds: null, camera: null, volume: QUIET }
  private readonly screens = new Screens()
  private readonly listeners: CallListeners
  private stay?: Stay
  private sounds?: Sounds
  private isMicrophoneOn = true
  private hasMicrophone = true
  private earpiece?: string
  private isFront = true
  /** Counts what was asked of the camera: whatever opens for an earlier wish is closed again. */
  private wishes = 0
  private isDestroyed = false
  /** What is sent changes step by step: the join comes first. */
  private sending: Promise<unknown> = Promise.resolve()
  /** What could not be sent, as without a network. */
  private readonly unsent = new Set<Track>()
  private abandonJoin = (_reason: Error) => {}

  constructor(
    listeners: CallListeners,
    private readonly devices: Devices,
    private readonly openStay: (surroundings: Surroundings) => Stay,
  ) {
    this.listeners = Object.assign(Object.create(listeners) as CallListeners, {
      connection: (...news: Parameters<CallListeners['connection']>) => {
        const [state] = news
        if (state === 'ended') this.leave()
        if (state === 'back') for (const kind of this.unsent) this.send(kind)
        listeners.connection(...news)
      },
    })
  }

  async join(entry: RoomEntry) {
    if (this.isDestroyed) throw new Error('This engine has done its work')
    const hasLeft = this.leave()
    const { own, screens } = this
    const isOver = () => this.stay !== stay
    const stay = this.openStay({ entry, own, screens, listeners: inOrder(this.listeners, screens, isOver) })
    this.stay = stay
    this.unsent.clear()

    const entering = this.enter(stay, hasLeft)
    this.sending = entering.catch(() => {})
    const abandoned = new Promise<never>((_, reject) => {
      this.abandonJoin = reject
    })
    try {
      await Promise.race([entering, abandoned])
    } catch (error) {
      if (!isOver()) await this.leave()
      throw error
    }
    return this.hasMicrophone
  }

  async leave() {
    const { stay, own } = this
    this.stay = undefined
    this.abandonJoin(leftBefore())
    own.microphone?.stop()
    own.microphone = null
    if (stay) await Promise.race([this.end(stay), new Promise((resolve) => setTimeout(resolve, LONGEST_LEAVE_MS))])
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
    // Whoever has allowed it meanwhile is heard from now on.
    else if (isOn && !this.hasMicrophone) await this.reopenMicrophone()
    return isOn && this.hasMicrophone
  }

  async setLoudspeaker(isOn: boolean) {
    const found = await this.devices.findEarpiece()
    const earpiece = isOn ? undefined : found
    this.own.volume = isOn || earpiece ? 1 : QUIET
    this.stay?.adjustVolume()
    if (earpiece !== this.earpiece) {
      this.earpiece = earpiece
      if (this.own.microphone) await this.reopenMicrophone()
    }
    return isOn || !(earpiece || canBeQuiet())
  }

  async setCamera(isOn: boolean) {
    // A phone opens one camera at a time.
    const wish = this.closeCamera()
    const camera = isOn && !this.isDestroyed ? await this.devices.openCamera(this.isFront) : null
    if (wish === this.wishes) this.own.camera = camera
    else camera?.stop()
    if (camera) whenTaken(camera, () => camera === this.own.camera && this.reopenCamera())
    this.screens.show(SELF, this.own.camera, this.isFront)
    this.send('camera')
    return this.own.camera !== null
  }

  async setFrontCamera(isFront: boolean) {
    this.isFront = isFront
    if (this.own.camera) await this.reopenCamera()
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
    const isStarted = await this.attempt('startRelay', () => {
      if (!relay.address || !this.stay?.startRelay) throw new Error('There is no relay')
      return this.stay.startRelay(relay)
    })
    if (!isStarted) this.listeners.relay(relay.id, 'failed')
  }

  async changeRelay(id: string, people: string[]) {
    await this.attempt('changeRelay', () => this.stay?.changeRelay?.(id, people))
  }

  async stopRelay(id: string) {
    await this.attempt('stopRelay', () => this.stay?.stopRelay?.(id))
  }

  private async enter(stay: Stay, hasLeft: Promise<void>) {
    await hasLeft
    await this.openMicrophone()
    if (this.stay !== stay) throw leftBefore()
    const giveUp = () =>
      this.stay === stay && this.abandonJoin(new DOMException('The room does not answer', 'TimeoutError'))
    const timer = setTimeout(giveUp, LONGEST_JOIN_MS)
    await stay.begin().finally(() => clearTimeout(timer))
    // Whoever gets in after all is not left behind there.
    if (this.stay !== stay) await this.end(stay)
  }

  private async end(stay: Stay) {
    await this.attempt('end', () => stay.end())
  }

  /** What fails beside the call does not end it. */
  private async attempt(name: string, act: () => unknown) {
    try {
      await act()
      return true
    } catch (error) {
      this.listeners.note(name, String(error))
      return false
    }
  }

  private send(kind: Track) {
    const { stay } = this
    this.sending = this.sending.then(async () => {
      if (!stay || this.stay !== stay) return
      this.unsent.delete(kind)
      if (!(await this.attempt(kind, () => stay.send(kind)))) this.unsent.add(kind)
    })
  }

  /** Only for the stay that it is opened in: no microphone outlives that. */
  private async openMicrophone() {
    const { stay, own } = this
    if (!stay) return
    const microphone = await this.devices.openMicrophone(this.earpiece)
    if (this.stay !== stay) return microphone?.stop()
    // Better the one that is open than none.
    if (!microphone && own.microphone?.readyState === 'live') return
    own.microphone?.stop()
    own.microphone = microphone
    this.hasMicrophone = microphone !== null
    if (!microphone) return
    microphone.enabled = this.isMicrophoneOn
    whenTaken(microphone, async () => {
      if (microphone !== own.microphone) return
      // A phone lends it only once.
      microphone.stop()
      await this.reopenMicrophone()
      if (!this.hasMicrophone) this.listeners.deviceLost('microphone')
    })
  }

  private async reopenMicrophone() {
    await this.openMicrophone()
    this.send('microphone')
  }

  private async reopenCamera() {
    if (!(await this.setCamera(true))) this.listeners.deviceLost('camera')
  }

  /** It goes into the call only while it sounds: by itself the microphone is heard best. */
  private followSound(state: Parameters<CallListeners['sound']>[0]) {
    this.own.sounds = this.sounds?.track ?? null
    this.send('sounds')
    this.listeners.sound(state)
  }

  private closeCamera() {
    this.own.camera?.stop()
    this.own.camera = null
    return ++this.wishes
  }
}

/** Some phones leave the volume to their keys alone. */
function canBeQuiet() {
  const sound = new Audio()
  sound.volume = QUIET
  return sound.volume < 1
}

const leftBefore = () => new Error('The room was left before it was entered')
