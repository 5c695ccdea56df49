import { open, post } from './endpoint'

export const promotion = {
  POSTPROMOTIONACTIVATE: open('promotion/User/activate'),
  POSTADSSERVICE: post('promotion/User/AdsService'),
}
