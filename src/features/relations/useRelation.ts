import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded } from '@/common/api/success'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { $user } from '@/common/user'
import { showToast } from '@/platform/messages'

/** What somebody is to the person, as the service's records hold it. */
export const Relation = shape({
  is_follow: 'flag',
  /** The person has blocked them. */
  black_status: 'flag',
  /** A user whom the listener has marked as a possible customer. */
  customers_status: 'flag',
  /** The person wants to hear of it as soon as they take orders. */
  receive_state: 'flag',
})
export type Relation = Shaped<typeof Relation>

/**
 * The buttons that follow, block or remember a person. The state is kept in the record that the page has read, so that
 * all who show it agree; `relation` finds that record, which may have been replaced meanwhile. Where it is read again and
 * again, `reread` does so after a change, and keeps what was asked for before from taking that back.
 */
export function useRelation(partner: () => { id: number }, relation: () => Relation, reread = () => {}) {
  /** `send` gives the words for the success, or undefined when the service has not agreed. */
  function toggle(name: keyof Relation, send: (id: number, isOn: boolean) => Promise<string | undefined>) {
    const [run] = useOneAtATime(async () => {
      const { id } = partner()
      const isOn = !relation()[name]
      const success = await send(id, isOn)
      if (success === undefined) return
      reread()
      if (id === partner().id) relation()[name] = isOn
      showToast(success, { icon: 'success' })
    })
    return run
  }

  return {
    toggleFollow: toggle('is_follow', async (id, isOn) => {
      const tid = $user.userinfo.id ?? 0
      const reply = await api.POSTFOLLOWLISTENERLIST({ fans_id: id, tid, status: isOn ? 1 : 0 })
      return hasSucceeded(reply) ? (isOn ? '关注成功' : '取消成功') : undefined
    }),

    toggleBlock: toggle('black_status', async (id, isOn) => {
      const reply = await api.POSTHANDLEBLACKLIST({ blacklist_id: id, status: isOn ? 1 : 0 })
      return hasSucceeded(reply) ? (isOn ? '加入成功' : '取消成功') : undefined
    }),

    toggleCustomer: toggle('customers_status', async (id, isOn) => {
      const reply = await api.POSTHANDLECUSTOMER({ id, status: isOn ? 1 : 0 })
      return hasSucceeded(reply) ? reply.msg || (isOn ? '加入成功' : '取消成功') : undefined
    }),

    toggleReminder: toggle('receive_state', async (id, isOn) => {
      // The service tells on from off by the words that the button shows.
      const massText = isOn ? '可接单提醒' : '取消接单提醒'
      const fields = { fid: id, tid: $user.userinfo.id, massText }
      const reply = await api.POSTJDPERSONALS(fields, { msg: 'text' })
      return hasSucceeded(reply) ? reply.data.msg : undefined
    }),
  }
}
