import { agreements } from './agreements'
import { applications } from './applications'
import { articles } from './articles'
import { banners } from './banners'
import { calls } from './calls'
import { chat } from './chat'
import { conversations } from './conversations'
import { coupons } from './coupons'
import { courses } from './courses'
import { deposits } from './deposits'
import { directory } from './directory'
import { engine } from './engine'
import type { Subject } from './engine/subject'
import { exams } from './exams'
import { feedback } from './feedback'
import { fields } from './fields'
import { giving } from './gifts'
import { help } from './help'
import { helpList } from './helpList'
import { home } from './home'
import { invitations } from './invitations'
import { invoices } from './invoices'
import { labels } from './labels'
import { leaderboards } from './leaderboards'
import { ratings } from './levels'
import { listenerChat } from './listenerChat'
import { listeners } from './listeners'
import { login } from './login'
import { matching } from './matching'
import { me } from './me'
import { notices } from './notices'
import { offers } from './offers'
import { orders } from './orders'
import { packages } from './packages'
import { payments } from './payments'
import { people } from './people'
import { personal } from './personal'
import { phrases } from './phrases'
import { prices } from './prices'
import { problems } from './problems'
import { profile } from './profile'
import { promotion } from './promotion'
import { recharges } from './recharges'
import { recognition } from './recognition'
import { relations } from './relations'
import { reports } from './reports'
import { resting } from './resting'
import { reviews } from './reviews'
import { search } from './search'
import { settings } from './settings'
import { sleep } from './sleep'
import { sms } from './sms'
import { social } from './social'
import { stores } from './stores'
import { system } from './system'
import { teenage } from './teenage'
import { treeHole } from './treeHole'
import { update } from './update'
import { visitors } from './visitors'
import { voices } from './voices'
import { wallet } from './wallet'

/** All subjects, under the names of their folders. The cast comes on in this order: first come those whom others need. */
export const subjects: Record<string, Subject> = {
  engine,
  people,
  listeners,
  prices,

  agreements,
  applications,
  articles,
  banners,
  calls,
  chat,
  conversations,
  coupons,
  courses,
  deposits,
  directory,
  exams,
  feedback,
  fields,
  gifts: giving,
  help,
  helpList,
  home,
  labels,
  levels: ratings,
  invitations,
  leaderboards,
  listenerChat,
  login,
  matching,
  me,
  notices,
  offers,
  orders,
  packages,
  payments,
  personal,
  phrases,
  problems,
  profile,
  promotion,
  recharges,
  recognition,
  relations,
  reports,
  resting,
  reviews,
  search,
  settings,
  sleep,
  sms,
  social,
  stores,
  system,
  teenage,
  treeHole,
  update,
  visitors,
  voices,
  wallet,

  // They count what has been bought.
  invoices,
}
