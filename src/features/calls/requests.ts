import { api } from '@/common/api'
import type { Operation } from '@/common/api/endpoint'
import type { CallSteps } from '@/common/api/rtc'
import type { Shape } from '@/common/api/shape'
import { $user } from '@/common/user'
import { connectionId } from '@/common/user/connectionId'
import type { CallVendor } from '@/platform/vendors/callEngines'

type Step = keyof CallSteps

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
  fields: CallSteps[Name],
  shape?: S,
) {
  const ask = operations[vendor][step] as Operation<object | undefined>
  return ask(fields && { client_id: connectionId(), client_type: $user.message_type, ...fields }, shape)
}
