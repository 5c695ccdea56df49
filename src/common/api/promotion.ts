import { open, post } from './endpoint'

export const promotion = {
  POSTPROMOTIONACTIVATE: open<{ idfa: string; client_ip: string; channel: number; imei: string; oaid: string }>(
    'promotion/User/activate',
  ),
  POSTADSSERVICE: post<{ ads_token: string }>('promotion/User/AdsService'),
}
