import { post } from './endpoint'
import type { Visitor } from './fields'

export const stats = {
  POSTDESKTOPCREATE: post('stats/Desktop/create'),
  POSTPAGEVISITORCREATE: post<Visitor & { name: string; page: string; duration_stay: string }>(
    'stats/PageVisitor/create',
  ),
}
