import { open, post } from './endpoint'

/** A text of the service. Its lists travel as JSON texts, or as an empty text. */
interface Agreement {
  /** The title. */
  text: string
  list?: string
  userlist?: string
  listone?: string
}

export const about = {
  POSTGETMANUA: open<{ id: number | string; type?: number }, Agreement>('about/Agreement/getContent'),
  POSTGETMANUAL: post('about/Agreement/getContent'),
  POSTAGREEMENT: open('about/Agreement/getList'),
  POSTMANUAL: post('about/Agreement/getManualList'),
  POSTGETAGREEMENTBYTYPE: open<{ type: number }, Agreement>('about/Agreement/getWalletAgreement'),
  POSTPROBLEMDETAILS: post('about/Problem/detail'),
  POSTPROBLEMLIST: post('about/Problem/getList'),
}
