import { reactive } from 'vue'
import type { CallRecord } from '@/common/callRecords'
import { switchesOff } from '@/common/store/switches'
import { app } from '@/platform/app'
import type { Player } from '@/platform/device/audio'
import { network } from '@/platform/device/network'
import { appConfig } from '@/settings'
import { nobody, type Partner, type UserInfo } from './types'

/** Members of `$user` that features bring along: `src/joinFeatures.ts` puts them in place. */
export interface FromOtherFeatures {
  /** Each asks the service for the call that is waiting, and shows it. */
  getQnCall(): void
  getUserTencentCall(): void
  getUserYunxinCall(): void
  /** Completes purchases at Apple that were interrupted. */
  restore(): void
  /** Whether this order may be placed now; false when the service refuses. The person is told why it is not true. */
  checkOrderV(
    order: { service_id: number | string; mark_id?: number | string; order_type?: number | string },
    page?: string,
  ): Promise<boolean | undefined>
}

/** Stands in until a feature has brought the member: the caller goes on without it, and the console says so. */
const notThere = (name: keyof FromOtherFeatures) => async (): Promise<undefined> => {
  console.warn(`No feature has brought $user.${name}`)
}

const missing: FromOtherFeatures = {
  getQnCall: notThere('getQnCall'),
  getUserTencentCall: notThere('getUserTencentCall'),
  getUserYunxinCall: notThere('getUserYunxinCall'),
  restore: notThere('restore'),
  checkOrderV: notThere('checkOrderV'),
}

/** Who uses this install, and what the service has turned on for them. */
export const session = reactive({
  ...switchesOff,
  ...missing,

  /** Empty: nobody is signed in. */
  token: '',
  userinfo: {} as Partial<UserInfo>,
  /** Who the person is chatting with now. */
  CurrentToUser: nobody() as Partner,
  /** The web socket's connection. */
  client_id: '',

  /** Whether they help others: a listener or a counsellor. */
  get isListener(): boolean {
    return Number(session.userinfo.identity_id) > 0
  },

  get is_ios() {
    return app.platform === 'ios'
  },
  /** The kind of client: 3 Android, 4 iOS. */
  get message_type() {
    return app.platform === 'ios' ? 4 : 3
  },
  get versions() {
    return app.version
  },
  get isConnected() {
    return network.isConnected
  },
  get is_app_reception() {
    return app.isForeground
  },
  /** The service keeps the two apart. */
  environment: appConfig.isLocal === 1 ? 'dev' : 'master',
  XAppPackage: appConfig.appPackage,
  /** The store of this install as its place in `channelList`. */
  source_channel: 0,

  client_ip: '',
  customer_service_uid: 22,
  /** Sends front-end logs. */
  debug: true,
  isshow_console: false,

  // Calls
  yunxin_call: true,
  qiniu_call: true,
  privacy_call: false,
  default_call: 'yunxin_call',
  qiniu_call_version: 2,
  /** The incoming call that is being shown. */
  info: {} as CallRecord,
  /** Rings for an incoming call. */
  audioElglobal: null as Player | null,
  /** What one hears while a call waits or ends. */
  audioRoomElglobal: null as Player | null,
})
