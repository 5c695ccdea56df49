/** The start-up switches as they stand in a fresh world. */
export const switches = {
  client_ip: '127.0.0.1',
  match_switch: true,
  first_order_switch: true,
  mini_program_log_switch: false,
  customer_service_uid: 22,
  debug: false,
  hide_payment_ios: false,
  default_call: 'yunxin_call',
  teen_pop: false,
  teen_pop_status: false,
  /** The entry for teenage mode on the me tab. */
  my_teen_pop: true,
  join_us: true,
  business_cooperation: true,
  /** What awaits somebody who signs up. */
  new_welfare: { status: true, icon: '', title: '新用户首次倾诉免费' },
  /** SMS codes are sent only behind the slide captcha. */
  captcha: false,
  match: {
    messagePage: true,
    confessionPage: true,
    treeHoleList: true,
    treeHoleDetail: true,
    psychTestList: true,
    psychTestDetail: true,
  },
}

export type Switches = typeof switches
