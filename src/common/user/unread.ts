import { api } from '@/common/api'
import { shape } from '@/common/api/shape'
import { TabIndex } from '@/common/routes'
import { store } from '@/common/store/state'
import { newestQuestion } from '@/common/use/newest'
import { app } from '@/platform/app'
import { tabs } from '@/platform/pages/tabs'
import { session } from './state'

const Counts = shape({ message_sun: 'count', z_message_count: 'count', z_chat_count: 'count' })

/**
 * Puts the number of unread messages on the messages tab and on the app's icon.
 * Tells which lists of that tab have news: the result holds "notice", "chat", both or nothing.
 */
export const [getNoMessageCount] = newestQuestion(async (isNewest): Promise<'' | 'notice' | 'chat' | 'noticechat'> => {
  const { token } = session
  const reply = token ? await api.POSTCOUNT({}, Counts) : undefined
  // No answer: the last count stays.
  if (session.token !== token || (token && !reply?.data)) return ''

  const { message_sun: total = 0, z_message_count: notices = 0, z_chat_count: chats = 0 } = reply?.data || {}

  if (isNewest()) {
    tabs.setBadge(TabIndex.Messages, total ? String(total) : '')
    app.setBadge(total ? notices + chats : 0)
    if (total) store.chat_count = total
  }
  if (!total) return ''
  // With notices alone both lists are read again.
  if (notices) return 'noticechat'
  return chats ? 'chat' : ''
})
