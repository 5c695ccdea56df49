/*
 * Keeps this window in a room, with one link to each other person. Frames from the room pass
 * through a queue and become changes to links, pictures and calls to the listeners. Without a
 * network the room is left but the people are remembered; if the network returns within 40
 * seconds, the room is entered again and everyone there is called anew. Once `end` has run,
 * nothing starts again.
 */
import { network } from '@/platform/device/network'
import type { Stay, Surroundings } from '@/platform/vendors/callEngines/engine/stay'
import type { Relay } from '..'
import { Link } from './link'
import { enterRoom, type Frame, LEFT, NO_NETWORK, REPLACED, type Received, type Room } from './room'

/** Whoever has no network for longer is out. */
const PATIENCE_MS = 40_000
const REPORT_MS = 2000

/** One's time in a room, from the join to the end. */
export class WindowStay implements Stay {
  /**
   * Closed links stay in here during an outage, so that `enter` can tell who has gone meanwhile.
   */
  private readonly links = new Map<string, Link>()
  private isOver = false
  private room?: Room
  /** Runs while there is no network. */
  private patience?: ReturnType<typeof setTimeout>
  private readonly report = setInterval(() => this.reportQuality(), REPORT_MS)
  private readonly stopFollowing = network.onChange(() => this.followNetwork())
  /** What the others send is dealt with one after another. */
  private work = Promise.resolve()

  constructor(
    private readonly around: Surroundings,
    /** The reason that the vendor gives when the service takes one out of the room. */
    private readonly removed: string | number,
  ) {}

  /** Resolves in the room. */
  async begin() {
    try {
      await this.enter()
      // A network lost during the entering was passed over, as there was no room yet to leave.
      // This looks again.
      this.followNetwork()
    } catch (error) {
      this.end()
      throw error
    }
  }

  end() {
    if (this.isOver) return
    // Set before anything is closed, so that waiting frames and a pending entry find the stay
    // over.
    this.isOver = true
    this.room?.leave(LEFT)
    clearTimeout(this.patience)
    clearInterval(this.report)
    this.stopFollowing()
    for (const link of this.links.values()) link.close()
  }

  async send(kind: 'sounds' | 'camera') {
    await Promise.all([...this.links.values()].map((link) => link.send(kind)))
    // The links carry only the track; whether there is a picture to show goes through the room.
    if (kind === 'camera') this.tell({ type: 'picture', isSeen: this.around.own.camera !== null })
  }

  adjustVolume() {
    for (const link of this.links.values()) link.adjustVolume()
  }

  sendMessage(text: string, to: string) {
    this.tell({ type: 'message', text, to })
  }

  async startRelay({ id }: Relay) {
    this.around.listeners.relay(id, 'started')
  }

  async changeRelay(id: string) {
    this.around.listeners.relay(id, 'changed')
  }

  async stopRelay(id: string) {
    this.around.listeners.relay(id, 'stopped')
  }

  private tell(frame: Frame & { to?: string }) {
    this.room?.send(frame)
  }

  private async enter() {
    if (!network.isConnected) throw new Error('There is no network')
    const room = await enterRoom(
      this.around.entry,
      (frame) => {
        // Answering an offer takes several steps, and a "went" from the same person must not
        // overtake them. The catch keeps one failed frame from blocking all later ones.
        this.work = this.work
          .then(() => this.receive(frame))
          .catch((error) => this.around.listeners.note('link', error))
      },
      (code) => this.breakOff(code === REPLACED ? this.removed : 'ERROR'),
    )
    // `end` may have run while the room was being entered. It had no room to leave then, so that
    // is done here.
    if (this.isOver) {
      room.leave(LEFT)
      throw leftBefore()
    }
    this.room = room
    // After an outage with links to A and B and only A still in the room, B is reported as left.
    // The keys are copied because `forget` deletes from the map.
    for (const person of [...this.links.keys()]) if (!room.people.includes(person)) this.forget(person, 'left')
    // The calls are not awaited: one is in the room even if a person cannot be reached. They need
    // `room` to be set, since `tell` drops frames without it.
    for (const person of room.people) this.call(person).catch((error) => this.around.listeners.note('link', error))
  }

  /** Whoever enters calls those who are there. */
  private async call(person: string) {
    const description = await this.link(person).offer()
    this.tell({ type: 'offer', to: person, description, isSeen: this.around.own.camera !== null })
  }

  private async receive(frame: Received) {
    const { from } = frame
    if (this.isOver) return
    if (frame.type === 'went') return this.forget(from, frame.why)
    if (frame.type === 'message') return this.around.listeners.message(frame.text, from)
    if (frame.type === 'offer') {
      const description = await this.link(from).answer(frame.description)
      this.tell({ type: 'answer', to: from, description, isSeen: this.around.own.camera !== null })
    }
    if (frame.type === 'answer') await this.links.get(from)?.accept(frame.description)
    // Offers, answers and picture frames all lead here, so a person can be announced more than
    // once.
    this.around.listeners.personCame(from)
    this.showPicture(from, frame.isSeen)
  }

  private link(person: string) {
    // Whoever calls again, as after an outage, gets a fresh connection in place of the old one.
    this.links.get(person)?.close()
    const link = new Link(this.around.own)
    this.links.set(person, link)
    return link
  }

  private showPicture(person: string, isSeen: boolean) {
    this.around.screens.show(person, (isSeen && this.links.get(person)?.picture) || null)
    this.around.listeners.picture(person, isSeen)
  }

  private forget(person: string, why: 'left' | 'lost') {
    this.links.get(person)?.close()
    this.links.delete(person)
    this.around.listeners.personWent(person, why)
  }

  /** Without a network the place in the room is kept for a while. */
  private followNetwork() {
    // Needing a room here means that the patience is started once per outage, however often the
    // network reports its loss.
    if (!network.isConnected && this.room) {
      this.room.leave(NO_NETWORK)
      this.room = undefined
      for (const link of this.links.values()) link.close()
      this.patience = setTimeout(() => this.breakOff('ERROR'), PATIENCE_MS)
      this.around.listeners.connection('lost')
    } else if (network.isConnected && this.patience) {
      clearTimeout(this.patience)
      // Clearing it also keeps a second report of the network from entering the room twice.
      this.patience = undefined
      this.enter().then(
        () => {
          this.around.listeners.connection('back')
          // The network may have gone again during the entry, when there was neither room nor
          // patience to react with.
          this.followNetwork()
        },
        () => this.breakOff('ERROR'),
      )
    }
  }

  private breakOff(reason: string | number) {
    // The patience, the socket and a failed entry can each end the stay; only the first is told,
    // and none after one's own leaving.
    if (this.isOver) return
    this.end()
    this.around.listeners.connection('ended', reason)
  }

  private reportQuality() {
    // Nothing is reported before the first entry or during a new one. In an outage the report
    // holds only oneself, at 6.
    if (!this.room && !this.patience) return
    const own = network.isConnected ? 1 : 6
    const others = [...this.links].map(([person, { quality }]) => ({ person, sending: quality, receiving: quality }))
    const report = [
      { person: this.around.entry.id, sending: own, receiving: own } as const,
      ...(this.room ? others : []),
    ]
    this.around.listeners.quality(report)
  }
}

const leftBefore = () => new Error('The room was left before it was entered')
