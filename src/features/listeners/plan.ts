import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { appConfig } from '@/settings'

/** A listener as the lists of plans show them. */
export const PlanListener = shape({
  id: 'id',
  picture: 'text?',
  voice: 'text?',
  sock_online: 'number',
  name: 'text',
  benefit_text: 'text?',
  respone_rate: 'value',
  evaluate_rate: 'value',
  help: 'value',
  tags: [{ name: 'text' }],
  /** The kind of service under which the chat sells the plan. */
  services_type_select: 'value',
})
export type PlanListener = Shaped<typeof PlanListener>

const askUs = `如有疑问请联系Velqa客服微信：${appConfig.serviceWechat}`

/** The two plans that are sold by the week. */
export const plans = {
  text: {
    name: '暖心陪伴计划',
    list: api.POSTTEXTPACKLIST,
    notes: [
      '1.购买后将锁定用户选定的老师，选择老师后7天陪伴服务开始计时，中途不可更老师，到期后订单将自动完成。',
      '2.不限次文字倾诉:从购买之日套餐服务有效期为7天，在有效期内可不限次给老师发消息留言，老师根据自身实际时间进行不定时回复或与您共同协商回复时间。过期未使用完，订单将自动完成，不支持退款，请及时使用。',
      '3.该套餐包含3次实时的60分钟文字倾诉服务，用户需提前跟老师商定进行实时文字服务时间。',
      `4.${askUs}`,
    ],
  },
  call: {
    name: '深度疗愈计划',
    list: api.POSTCALLPACKAGESERVICCETEACHERLIST,
    notes: [
      '1.购买后将锁定用户选定的老师，选择老师后1V1语音通话服务开始计时，中途不可更换老师，到期后订单将自动完成。',
      '2.220分钟语音通话：购买深度疗愈计划服务内包含220分钟语音倾诉服务，可在老师空闲时间段，或与老师协商一致的时间段使用;可拆分多次使用，也可一次性使用;过期后剩余语音时长不可继续使用，不作退款。',
      `3.${askUs}`,
    ],
  },
}
