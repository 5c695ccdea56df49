import { inChat } from '../chat/conversation'
import { done, type Subject } from '../engine/subject'

/** Whatever is bought. Nothing can be yet, so nothing runs. */
export const orders: Subject = {
  paths: {
    'order/Order/getMarkOrder': inChat(() =>
      done({
        text_order: { msg: '' },
        package_text_order: { status: 0, msg: '' },
        text_pause_order: { pause_button: 1, pause_status_msg: '', pause_msg: '' },
        call: { placing_phone: '', call_status: 0, call_package_status: 0 },
        video: { status: 0 },
      }),
    ),
  },
}
