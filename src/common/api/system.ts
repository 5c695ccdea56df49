import { open, post, postPicture, upload } from './endpoint'

export const system = {
  POSTCONFIG: open('system/Config/getConfig'),
  POSTCREATEFRONTLOG: post('system/FrontLog/create'),
  POSTSYSTEMQRCODEGETQRCODE: post('system/Qrcode/getQrCode'),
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
  POSTVERSION: post<{ source_channel: number; appid: string }>('system/System/getVersion'),
  GETSYSTEMINIT: post<{ app_status: 1 | 2 }>('system/System/init'),
  POSTUSERPATH: post('system/System/init'),
  POSTUPLOADBASE: postPicture('system/Upload/base64'),
  POSTUPLOADFORMUPLOAD: upload('system/Upload/FormUpload'),
  POSTWEBSOCKETISONLINE: post<{ client_id: string }>('system/Websocket/isOnline'),
  POSTTEACHERGETQRCODE: post('system/Wechat/getQrCode'),
}
