/** What the service turns on and off for everybody. All off until it has answered for the first time. */
export const switchesOff = {
  /** Quick matching and the strips that promote it. */
  match_switch: false,
  first_order_switch: false,
  /** Hides prices and ways to pay, each feature its own: whoever buys something always sees what it costs. */
  hide_payment_ios: false,

  // Entries in the menu of the person's own tab, until that has asked for itself
  join_us: false,
  business_cooperation: false,
  my_teen_pop: false,

  // Where the way into quick matching shows
  messagePage: false,
  confessionPage: false,
  treeHoleList: false,
  treeHoleDetail: false,
  psychTestList: false,
  psychTestDetail: false,
}

export type Switches = typeof switchesOff
