import { post } from './endpoint'

export const shop = {
  POSTSHOPBALANCELIST: post('shop/Balance/getPageList'),
  POSTSHOPDETAIL: post('shop/Shop/detail'),
  POSTSHOPGETPAGELIST: post('shop/Shop/getPageList'),
  POSTSHOPGETSETTLEPAGE: post('shop/Shop/getSettledPage'),
}
