import { post } from './endpoint'

interface InRoom {
  /** The call's `channelName`. */
  channel_name: string
}

/** What each step of a call tells the service, besides who takes it. */
export interface CallSteps {
  /** 0 by voice, 1 by video. A Qiniu call names its order, any other whom it is for. */
  create: { type: 0 | 1; mark_id: string | number } & ({ receiver_uid: number } | { order_id: string | number })
  /** Asks for the call that is waiting for this person. */
  getCall: object
  answer: InRoom & { reason_type: 0 }
  reject: InRoom & { reason_type: 0 }
  /** 2: sound or pictures could not begin. */
  end: InRoom & { reason_type: 0 | 2 }
  /** What has been switched: 1 microphone off, 2 on, 3 earpiece, 4 loudspeaker, 5 camera off, 6 on. */
  operate: InRoom & { op_type: 1 | 2 | 3 | 4 | 5 | 6 }
  /** Whether one's last call is over. */
  getStatus: undefined
  getRoom: InRoom
}

/** Whose window takes the step. */
interface Caller {
  client_id: string
  client_type: number
}

/** All vendors of calls take the same steps. */
const step = <Name extends keyof CallSteps>(path: string) => post<CallSteps[Name] & Caller>(path)

export const rtc = {
  POSTCALLPAGELIST: post('rtc/Call/getPageList'),
  POSTCALLRECONNECT: post('rtc/Call/reconnect'),
  POSTCALLANSWER: step<'answer'>('rtc/CallLog/answer'),
  POSTCALLCALLCREATE: step<'create'>('rtc/CallLog/createV2'),
  POSTCALLCALLEND: step<'end'>('rtc/CallLog/end'),
  POSTCALLGETCALL: step<'getCall'>('rtc/CallLog/getCall'),
  POSTCALLGETROOM: step<'getRoom'>('rtc/CallLog/getRoom'),
  POSTYUNGETSTATUS: step<'getStatus'>('rtc/CallLog/getStatus'),
  POSTCALLOPERATE: step<'operate'>('rtc/CallLog/operate'),
  POSTCALLREJECT: step<'reject'>('rtc/CallLog/reject'),
  POSTCALLLOGLIST: post('rtc/Log/getPageList'),
  POSTCALLQINIURTCANSWER: step<'answer'>('rtc/QiniuRtc/answer'),
  POSTCALLQINIURTC: step<'create'>('rtc/QiniuRtc/create'),
  POSTCALLQINIURTCEND: step<'end'>('rtc/QiniuRtc/end'),
  POSTCALLQOMOIRTCGET: step<'getCall'>('rtc/QiniuRtc/getCall'),
  POSTCALLQINIURTGETROOM: step<'getRoom'>('rtc/QiniuRtc/getRoom'),
  POSTCALLQINIURTGETROOMTOKEN: post('rtc/QiniuRtc/getRoomToken'),
  POSTCALLQINIURTGETSTATUS: step<'getStatus'>('rtc/QiniuRtc/getStatus'),
  POSTCALLQINIURTCOPERATE: step<'operate'>('rtc/QiniuRtc/operate'),
  POSTCALLQINIURTCREJECT: step<'reject'>('rtc/QiniuRtc/reject'),
  POSTTENCENTANSWER: step<'answer'>('rtc/Tencent/answer'),
  POSTTENCENTCREATE: step<'create'>('rtc/Tencent/create'),
  POSTTENCENTEND: step<'end'>('rtc/Tencent/end'),
  POSTTENCENTGETCALL: step<'getCall'>('rtc/Tencent/getCall'),
  POSTTENCENTGETROOM: step<'getRoom'>('rtc/Tencent/getRoom'),
  POSTTENCENTGETSTATUS: step<'getStatus'>('rtc/Tencent/getStatus'),
  POSTTENCENTOPERATE: step<'operate'>('rtc/Tencent/operate'),
  POSTTENCENTREJECT: step<'reject'>('rtc/Tencent/reject'),
}
