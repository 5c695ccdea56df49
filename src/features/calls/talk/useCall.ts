import { computed, ref } from 'vue'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { callLog } from '@/features/calls/callLog'
import type { CallLine } from '@/features/calls/lines/line'
import { currentCall } from '@/features/calls/records'
import { askCall, tellEnd } from '@/features/calls/requests'
import { matchedCall } from '@/features/matching/matchedCall'
import { showToast } from '@/platform/messages'
import { onReady, onShow, usePage } from '@/platform/pages/page'
import { callEngines } from '@/platform/vendors/callEngines'
import { keepAlive } from '@/platform/vendors/keepAlive'
import { callQuality } from './callQuality'
import { useCallClock } from './useCallClock'
import { useCallEnding } from './useCallEnding'
import { useCallEngine } from './useCallEngine'
import { useCallNews } from './useCallNews'
import { useCallScreen } from './useCallScreen'
import { useCallSounds } from './useCallSounds'
import { useCallSwitches } from './useCallSwitches'

/** Shown until the microphone works: a caller who pays must not talk unheard. */
export const DENIED = '请允许麦克风权限后使用网络通话!'

const CLOCK_MS = 1500
const MUTE_MS = 6000
/** Nobody is left in a dead room: so long the service may still say why. */
const EXPLAIN_MS = 5000
/** A picture that begins is hard on the network for a moment, which is no news. */
const SETTLE_MS = 5000

/** One call from the opening of its page to the way back, for both sides and every line. */
export function useCall(line: CallLine) {
  const { query } = usePage<'pages/module_utterance/call'>()
  const { own, timeout } = usePageScope()
  const record = currentCall(line.vendor)
  const isCaller = !record.isIncoming && query.isMaster !== '2'
  const { channelName: room = query.channelId ?? '', token = '', callUser: partner } = record
  const id = String(record.myUid ?? '')
  const log = callLog(room, query.oid)

  /** `parted`: the partner has left. */
  const status = ref<'waiting' | 'talking' | 'parted'>('waiting')
  const isAnswered = ref(isCaller)
  const isJoining = ref(false)
  const hasJoined = ref(false)
  /** The person wants to be heard, and there is no microphone. */
  const isDenied = ref(false)
  const isCut = ref(false)
  const mayMute = ref(false)
  /** Before that there is nothing to hang up, and nothing to confirm when it ends. */
  const isSetUp = computed(() => driver.isStarted.value || (isJoining.value && line.ringsWhileStarting === true))

  const clock = useCallClock(record, line.countsDown)
  const ending = useCallEnding({
    tellService: (reason_type) => tellEnd(line.vendor, 'end', { channel_name: room, reason_type }),
    tearDown: own(() => {
      clock.stop()
      sounds.stop()
      habits.leave?.()
      driver.destroy()
      keepAlive.holdMicrophone(false)
    }),
  })
  const end = (text?: string) => ending.end(text, !isSetUp.value)

  const tell = (type: string, data: unknown) => log('监听视频状态', { type, data })
  const hearQuality = callQuality(id, (text) => log('通话中所有用户的网络状态', text))
  let pictureSince = 0
  const driver = useCallEngine(line, {
    connection(state, reason) {
      tell(state, reason)
      isCut.value = state !== 'back'
      if (state === 'ended') breakOff(reason)
      habits.connection?.(state, reason)
    },
    personCame(person) {
      tell('toJoin', person)
      if (status.value === 'waiting') begin()
      habits.personCame?.(person)
    },
    personWent(person, why) {
      tell('toLeave', { person, why })
      if (habits.personWent) habits.personWent(person, why)
      else part(why === 'lost' ? '对方网络已断开，通话结束' : undefined)
    },
    picture(person, isOn) {
      tell('UserVideoStart', isOn)
      if (isOn) pictureSince = Date.now()
      habits.picture?.(person, isOn)
    },
    deviceLost(kind) {
      tell('deviceLost', kind)
      if (kind === 'microphone' && isOn.microphone) isDenied.value = true
      isOn[kind] = false
    },
    message: (text, from) => habits.message?.(text, from),
    relay: (relay, state) => habits.relay?.(relay, state),
    quality(people) {
      if (Date.now() - pictureSince >= SETTLE_MS) hearQuality(people)
    },
    sound: (state) => log('混音播放监听', state),
    note: log,
  })
  const sounds = useCallSounds(line, driver)
  const { isOn, set, turn } = useCallSwitches(driver.current, (op_type) => {
    askCall(line.vendor, 'operate', { channel_name: room, op_type })
  })
  const news = useCallNews(line, room, {
    log,
    end,
    cancelled: (text) => ending.end(text, !isSetUp.value || !isAnswered.value),
    lastMinute: sounds.warn,
    isWaiting: () => status.value === 'waiting' && !ending.isOver.value,
  })
  const habits =
    line.habits?.({ isCaller, engine: driver.current, log, timeout, part, checkRoom: news.checkRoom }) ?? {}
  useCallScreen(log, line.isVideo)

  onReady(() => {
    // After a reload the other phone may still ring.
    if (!token || !room) return ending.turnAway(isCaller && room !== '')
    callEngines.prepare(line.vendor).catch(() => {})
    if (line.startsWithPage) driver.start().catch(ending.fail)
    if (isCaller) timeout(join, line.callerWaitsMs)
    else sounds.ring().catch(ending.fail)
  })

  async function join() {
    const ringBack = () => isCaller && status.value === 'waiting' && sounds.ringBack()
    isJoining.value = true
    if (line.ringsWhileStarting) ringBack()
    try {
      const isHeard = await driver.join({ room, token, id, isVideo: line.isVideo ?? false })
      if (isHeard === undefined) return
      log('初始化全部完成', room)
      hasJoined.value = true
      isOn.microphone = isHeard
      followMicrophone()
      if (!line.ringsWhileStarting) ringBack()
      if (line.opensWith) await turn('loudspeaker', line.opensWith === 'loudspeaker')
      else await set('loudspeaker', isOn.loudspeaker)
    } catch {
      ending.fail()
    }
  }

  /** To be called when the microphone should be on. */
  function followMicrophone() {
    isDenied.value = !isOn.microphone
    if (isOn.microphone) keepAlive.holdMicrophone(true)
  }

  // As after a visit to the phone's settings.
  onShow(async () => {
    if (!isDenied.value) return
    await set('microphone', true)
    followMicrophone()
  })

  function begin() {
    status.value = 'talking'
    sounds.stop()
    showToast('已连接', { mask: true })
    if (partner?.id) matchedCall.confirm(partner.id)
    timeout(() => status.value === 'talking' && clock.start(), CLOCK_MS)
    timeout(() => {
      mayMute.value = true
    }, MUTE_MS)
  }

  function part(text = '对方已挂断，通话结束', ms = 300) {
    if (status.value === 'parted') return
    status.value = 'parted'
    clock.stop()
    timeout(() => end(text), ms)
  }

  function breakOff(reason?: string | number) {
    if (reason === line.removed) return part()
    clock.stop()
    timeout(() => end(reason === 'ERROR' ? '网络已断开' : undefined), EXPLAIN_MS)
  }

  return {
    partner,
    status,
    isAnswered,
    time: clock.time,
    total: clock.total,
    isOffline: computed(() => news.isLost.value || isCut.value),
    isOn,
    /** Sound and pictures can begin; before the join only for oneself. */
    isStarted: driver.isStarted,
    hasJoined,
    isDenied,
    engine: driver.current,
    set,
    turn,

    /** The service knows what the person has decided. */
    answerCall() {
      if (ending.isOver.value) return
      sounds.stop()
      isAnswered.value = true
      // Both are waiting: what takes time begins at once.
      driver.start().catch(() => {})
      timeout(join, line.calleeWaitsMs)
    },
    rejectCall: ({ text }: { text: string }) => ending.end(text),
    /** Nobody's phone rings on for a call that can no longer be answered. */
    checkStatus: news.checkStatus,

    async toggleMicrophone() {
      const isWanted = !isOn.microphone
      if (!isWanted && !mayMute.value) return showToast(line.tooSoon, { mask: true })
      await turn('microphone')
      if (isWanted) followMicrophone()
    },
    async toggleLoudspeaker() {
      await turn('loudspeaker')
      $user.onRoomPlayvolume(isOn.loudspeaker)
    },
    hangUp() {
      if (!isSetUp.value) return showToast('网络通话正在初始化中，请稍后再挂断喔!', { mask: true })
      habits.farewell?.()
      ending.hangUp(status.value === 'waiting' ? '已取消，通话结束' : '已挂断，通话结束')
    },
  }
}
