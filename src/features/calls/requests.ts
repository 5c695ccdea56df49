import { api } from '@/common/api'
import { askInBackground, type Operation } from '@/common/api/endpoint'
import type { Answer } from '@/common/api/reply'
import type { CallSteps } from '@/common/api/rtc'
import type { Shape, Shaped } from '@/common/api/shape'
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
  return ask(complete(fields), shape)
}

/** The same without a word to the person, whatever comes: for what the app asks again by itself. */
export function askQuietly<Name extends Step, const S extends Shape | undefined = undefined>(
  vendor: CallVendor,
  step: Name,
  fields: CallSteps[Name],
  shape?: S,
): Promise<Answer<Shaped<S>>> {
  return askInBackground(operations[vendor][step] as Operation<object | undefined>, complete(fields), shape)
}

/**
 * Whoever hangs up or declines has left already. The service is told until it agrees, also after the page has closed, and
 * only in their own name; no phone rings for longer than a minute.
 */
export async function tellEnd<Name extends 'end' | 'reject'>(vendor: CallVendor, step: Name, fields: CallSteps[Name]) {
  const session = $user.getToken()
  for (let pause = 1000; pause < 60_000 && $user.getToken() === session; pause *= 2) {
    const reply = await askQuietly(vendor, step, fields)
    if (reply?.code === 1) return
    await new Promise((done) => setTimeout(done, pause))
  }
}

const complete = (fields: object | undefined) =>
  fields && { client_id: connectionId(), client_type: $user.message_type, ...fields }
