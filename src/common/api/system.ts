import { open, post, postPicture, upload } from './endpoint'
import type { Visitor } from './fields'

export const system = {
  POSTCONFIG: open('system/Config/getConfig'),
  POSTCREATEFRONTLOG: post<{
    name: string
    /** The call, or whoever reports. */
    room_name: string | number | undefined
    order_id?: string
    client_id?: string
    client_type: number
    data: unknown
  }>('system/FrontLog/create'),
  POSTSYSTEMQRCODEGETQRCODE: post<{ url: string }>('system/Qrcode/getQrCode'),
  GETSENDPHONECODE: open<{ phone: string; type: string; request_id?: string }>('system/Sms/getCode'),
  POSTSMSGETCONFIG: post('system/Sms/getConfig'),
  POSTSMSVERIFYCAPTCHA: post<{ CaptchaVerifyParam: string; SceneId: string }>('system/Sms/verifyCaptcha'),
  GETSYSTEMCLEARCACHE: post('system/System/clearCache'),
  POSTSYSTEMGETRTC: post<{ mark_id: string }>('system/System/getRtc'),
  POSTSYSTEM: post<{
    client_type: number
    environment: string
    versions: string
    identity_id?: number | string
    path?: string
  }>('system/System/getSystemV2'),
  /** By the first name a check begins, by the second one it asks for the notes. */
  POSTVERSION: post<{ source_channel: number; appid: string; versions?: string; version?: string }>(
    'system/System/getVersion',
  ),
  GETSYSTEMINIT: post<{ app_status: 1 | 2 }>('system/System/init'),
  POSTUSERPATH: post<Visitor & { name: string; path: string; param: string | object }>('system/System/init'),
  POSTUPLOADBASE: postPicture('system/Upload/base64'),
  POSTUPLOADFORMUPLOAD: upload('system/Upload/FormUpload'),
  POSTWEBSOCKETISONLINE: post<{ client_id: string }>('system/Websocket/isOnline'),
  POSTTEACHERGETQRCODE: post('system/Wechat/getQrCode'),
}
