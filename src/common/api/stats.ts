import { post } from './endpoint'

export const stats = {
  POSTDESKTOPCREATE: post('stats/Desktop/create'),
  POSTPAGEVISITORCREATE: post<{
    client_type: number
    environment: string
    versions: string
    client_ip: string
    name: string
    page: string
    duration_stay: string
  }>('stats/PageVisitor/create'),
}
