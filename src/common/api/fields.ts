/** What the requests of several areas send alike. */

export interface PageFields {
  page: number
  limit: number
}

/** What a listener has earned or withdrawn, of one kind and between two dates where they are chosen. */
export interface BillPage extends PageFields {
  type: number
  cate: number
  product_cate: string | number
  start_time: string
  end_time: string
}

/** Since when the person has been here; see `sinceWhen`. */
export interface Since {
  reg_time: string | number
}

/** A picture that has been sent to the service. */
export interface Picture {
  url?: string
  path?: string
  /** It has come with this form. */
  is_upload?: boolean
}

/** What an article or a case is known by. */
export interface ArticleId {
  id: string
}

/** With what somebody visits. */
export interface Visitor {
  client_type: number
  environment: string
  versions: string
  client_ip: string
}
