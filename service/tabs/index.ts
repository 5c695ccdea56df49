import { addBanners } from '../banners'
import { done, type Subject } from '../engine/subject'

/** What listeners are told when they open a tab. */
export const tabs: Subject = {
  paths: {
    'integral/TeacherLog/getNotice': () => done({ teacher_integral: '' }),
  },
  cast(world) {
    // Training for listeners, on the me tab and on the consult tab
    for (const place of [16, 19]) addBanners(world, place, '倾听师成长营')
  },
}
