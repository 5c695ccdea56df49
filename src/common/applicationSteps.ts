/** What the earlier steps leave for the last one, which sends it all. */
export interface HandedOver {
  appay_b_info: Titles
  appay_c_info: Identity
}

export interface Titles {
  /** As chosen. */
  skill: Title[]
  /** The copies that people see, and what the service looks at. */
  certificate: Picture[]
  certificate_source: Picture[]
}

export interface Title {
  id: number
  title: string
  index: number
  /** 1 for what somebody has added. */
  is_auth: number
  active: boolean
}

export interface Identity {
  /** 0 until it is chosen, 1 man, 2 woman. */
  sex: number
  idcard_name: string
  /** As in 1990年05月01日. */
  birthday: string
  idcard_number: string
  /** Where from, and where now. */
  province: string
  address: string
  idcard_img_0: string
  idcard_img_1: string
  idcard_user_img: string
  idcard_user_img1: string
}

interface Picture {
  /** Where it can be seen. */
  url?: string
  /** As the service keeps it. */
  path?: string
}
