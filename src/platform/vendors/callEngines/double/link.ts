import { play } from '@/platform/vendors/callEngines/engine/play'
import type { Own } from '@/platform/vendors/callEngines/engine/stay'
import type { Quality } from '..'

/** What goes to every other person. All lines are there from the start, so that nothing is ever agreed upon anew. */
const LINES = ['microphone', 'sounds', 'camera'] as const

type Line = (typeof LINES)[number]

/** Carries sound and pictures between this window and that of one other person. */
export class Link {
  private readonly connection = new RTCPeerConnection()
  private readonly speakers = [new Audio(), new Audio()]

  constructor(private readonly own: Own) {
    this.adjustVolume()
  }

  async offer() {
    for (const line of LINES) this.connection.addTransceiver(line === 'camera' ? 'video' : 'audio')
    await this.describe()
    await this.gatherWays()
    return this.description
  }

  /** This window finds the other one by the ways in its offer, and need not gather its own first. */
  async answer(offer: RTCSessionDescriptionInit) {
    await this.connection.setRemoteDescription(offer)
    for (const transceiver of this.connection.getTransceivers()) transceiver.direction = 'sendrecv'
    await this.describe()
    return this.description
  }

  accept(answer: RTCSessionDescriptionInit) {
    return this.connection.setRemoteDescription(answer)
  }

  /** To be called when one's own track of this line has changed. */
  async send(line: Line) {
    if (this.connection.signalingState !== 'closed') await this.lineOf(line)?.sender.replaceTrack(this.own[line])
  }

  adjustVolume() {
    for (const speaker of this.speakers) speaker.volume = this.own.volume
  }

  get picture(): MediaStreamTrack {
    return this.lineOf('camera').receiver.track
  }

  get quality(): Quality {
    const { connectionState } = this.connection
    if (connectionState === 'connected') return 1
    return connectionState === 'new' || connectionState === 'connecting' ? 0 : 6
  }

  close() {
    this.connection.close()
    for (const speaker of this.speakers) speaker.srcObject = null
  }

  private lineOf(line: Line) {
    return this.connection.getTransceivers()[LINES.indexOf(line)]
  }

  private get description() {
    return this.connection.localDescription as RTCSessionDescriptionInit
  }

  private async describe() {
    for (const line of LINES) await this.send(line)
    await this.connection.setLocalDescription()
    for (const [i, speaker] of this.speakers.entries()) {
      speaker.srcObject = new MediaStream([this.connection.getTransceivers()[i].receiver.track])
      play(speaker)
    }
  }

  /** All ways to this window are in the offer, so that one message is enough. */
  private gatherWays() {
    return new Promise<void>((resolve) => {
      const check = () => this.connection.iceGatheringState === 'complete' && resolve()
      this.connection.onicegatheringstatechange = check
      check()
    })
  }
}
