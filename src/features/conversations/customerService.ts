import { $user } from '@/common/user'
import { Layer, openChat } from '@/features/chat/openChat'
import { pages } from '@/platform/pages/stack'

/** On an iPhone people write with the service; all others find its usual answers, and how to reach it. */
export const openCustomerService = () =>
  $user.is_ios && !$user.isListener
    ? openChat($user.customer_service_uid, { page: 'pages/module_utterance/chat_kefu', layer: Layer.Text })
    : pages.push('pages/module_home/problem')
