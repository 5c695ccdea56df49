import { post } from './endpoint'
import type { PageFields } from './fields'

export const shop = {
  POSTSHOPBALANCELIST: post<{ limit: number; page: number; tab: number }>('shop/Balance/getPageList'),
  POSTSHOPDETAIL: post<{ id: string }>('shop/Shop/detail'),
  POSTSHOPGETPAGELIST: post<PageFields & { is_home?: number }>('shop/Shop/getPageList'),
  POSTSHOPGETSETTLEPAGE: post('shop/Shop/getSettledPage'),
}
