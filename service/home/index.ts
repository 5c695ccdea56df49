/*
 * Serves the blocks of the first tab: fixed slogans and broadcasts, the sum of helped over all
 * listeners, a few listener cards, and a short list of people seeking help. People and cards are
 * read from the world on each request, so they follow its changes. The sex in the short list is
 * worked out from the id and not read from the person: 1002 gives 1 and 1003 gives 2.
 */
import { addBanners } from '../banners'
import { toCard } from '../directory/card'
import { cut } from '../engine/lists'
import { done, type Subject, signedIn } from '../engine/subject'
import { seekersOf, seesAllUsers } from '../helpList'
import { listenersOf } from '../listeners/listener'

/**
 * Tells addBanners where the training banners belong; the number has to match the one the app asks
 * with.
 */
const TRAINING = 19
const NEWS_FOR_LISTENERS = 4

/** What only the first tab asks for. */
export const home: Subject = {
  paths: {
    'index/Index/getInfo': ({ world }) =>
      done({
        frist_order_free_switch: 1,
        number_all_help: listenersOf(world).reduce((sum, { listener }) => sum + listener.helped, 0),
        consult_content: '已在这里说出心事',
        help_answers_content: '写下来，有人懂',
        one_match_content: '三分钟内接通',
      }),
    'order/Order/orderBroadcast': () =>
      done(
        ['刚刚有人和老师通话了32分钟', '一位用户给老师送了一杯热茶', '两分钟前有人快速匹配成功'].map((content) => ({
          content,
        })),
      ),
    'user/User/getIndexConsultantListV3': ({ fields, me, world }) => {
      // The flag switches between two separate tests: teacher_type 4 when it is set, identity_id 2
      // otherwise. Missing or unreadable values count as not set.
      const isWanted = Number(fields.is_supervision)
        ? ({ teacher_type }: { teacher_type: number }) => teacher_type === 4
        : ({ identity_id }: { identity_id: number }) => identity_id === 2
      // The filter runs before slice, so the limit counts only listeners of the wanted kind. A
      // limit that is missing or 0 becomes 3.
      return done(
        listenersOf(world)
          .filter(isWanted)
          .slice(0, Number(fields.limit) || 3)
          .map((one) => toCard(world, one, me)),
      )
    },
    'user/User/getIndexUserList': signedIn(({ fields, me, world }) =>
      done({
        list: cut(seekersOf(world), fields).map(({ id, nickname, headimg, online_state }) => ({
          id,
          nickname,
          headimg,
          sex: (id % 2) + 1,
          online: online_state,
        })),
        is_vip_order: seesAllUsers(world, me) ? 1 : 0,
      }),
    ),
  },
  // Fills both banner places when the world is set up.
  cast(world) {
    addBanners(world, TRAINING, '七天睡眠练习，今晚开始', '把心事说给懂的人听', '倾听师成长营')
    addBanners(world, NEWS_FOR_LISTENERS, '本周倾听师分享会', '新的等级规则说明')
  },
}
