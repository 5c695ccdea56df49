import { post } from './endpoint'

export const stats = {
  POSTDESKTOPCREATE: post('stats/Desktop/create'),
  POSTPAGEVISITORCREATE: post('stats/PageVisitor/create'),
}
