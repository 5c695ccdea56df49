import { open, post } from './endpoint'

export const about = {
  POSTGETMANUA: open<{ id: number | string; type?: number }>('about/Agreement/getContent'),
  POSTGETMANUAL: post<{ id: string }>('about/Agreement/getContent'),
  POSTAGREEMENT: open('about/Agreement/getList'),
  POSTMANUAL: post('about/Agreement/getManualList'),
  POSTGETAGREEMENTBYTYPE: open<{ type: number }>('about/Agreement/getWalletAgreement'),
  POSTPROBLEMDETAILS: post<{ id: string }>('about/Problem/detail'),
  POSTPROBLEMLIST: post('about/Problem/getList'),
}
