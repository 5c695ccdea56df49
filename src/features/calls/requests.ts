import { api } from '@/common/api'
import type { Shape } from '@/common/api/shape'
import { $user } from '@/common/user'
import { connectionId } from '@/common/user/connectionId'
import type { CallVendor } from '@/platform/vendors/callEngines'

interface InRoom {
  /** The call's `channelName`. */
  channel_name: string
}

/** What each step of a call tells the service, besides who takes it. */
interface Steps {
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
type Step = keyof Steps

const operations = {
  netease: {
    create: api.POSTCALLCALLCREATE,
    getCall: api.POSTCALLGETCALL,
    answer: api.POSTCALLANSWER,
    reject: api.POSTCALLREJECT,
    end: api.POSTCALLCALLEND,
    operate: api.POSTCALLOPERATE,
    getStatus: api.POSTYUNGETSTATUS,
    getRoom: api.POSTCALLGETROOM,
  },
  qiniu: {
    create: api.POSTCALLQINIURTC,
    getCall: api.POSTCALLQOMOIRTCGET,
    answer: api.POSTCALLQINIURTCANSWER,
    reject: api.POSTCALLQINIURTCREJECT,
    end: api.POSTCALLQINIURTCEND,
    operate: api.POSTCALLQINIURTCOPERATE,
    getStatus: api.POSTCALLQINIURTGETSTATUS,
    getRoom: api.POSTCALLQINIURTGETROOM,
  },
  tencent: {
    create: api.POSTTENCENTCREATE,
    getCall: api.POSTTENCENTGETCALL,
    answer: api.POSTTENCENTANSWER,
    reject: api.POSTTENCENTREJECT,
    end: api.POSTTENCENTEND,
    operate: api.POSTTENCENTOPERATE,
    getStatus: api.POSTTENCENTGETSTATUS,
    getRoom: api.POSTTENCENTGETROOM,
  },
} satisfies Record<CallVendor, Record<Step, unknown>>

/** One step of a call, whichever vendor carries it. */
export function askCall<Name extends Step, const S extends Shape | undefined = undefined>(
  vendor: CallVendor,
  step: Name,
  fields: Steps[Name],
  shape?: S,
) {
  const sent = fields && { client_id: connectionId(), client_type: $user.message_type, ...fields }
  return operations[vendor][step](sent, shape)
}
