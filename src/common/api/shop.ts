import { post } from './endpoint'

export const shop = {
  POSTSHOPBALANCELIST: post<{ limit: number; page: number; tab: number }>('shop/Balance/getPageList'),
  POSTSHOPDETAIL: post<{ id: string }>('shop/Shop/detail'),
  POSTSHOPGETPAGELIST: post<{ page: number; limit: number; is_home?: number }>('shop/Shop/getPageList'),
  POSTSHOPGETSETTLEPAGE: post('shop/Shop/getSettledPage'),
}
