import { codeFor } from '../engine/files/code'
import { merge } from '../engine/merge'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { type Switches, switches } from './switches'

declare module '../engine/world' {
  interface World {
    switches: Switches
  }
}

/** Start-up, reports, uploads and the state of connections. */
export const system: Subject = {
  paths: {
    'system/System/getSystemV2': ({ world }) => {
      const { captcha, match, ...shown } = world.switches
      return done({ ...shown, match: { ...match, ...pickKnown(shown, match) } })
    },
    'system/System/init': () => done(),
    'system/Websocket/isOnline': ({ fields, isConnected }) => done({ isOnline: isConnected(fields.client_id) ? 1 : 0 }),
    'system/FrontLog/create': () => done(),
    'stats/PageVisitor/create': () => done(),
    'stats/Desktop/create': () => done(),
    'promotion/User/activate': () => done(),
    'promotion/User/AdsService': () => done(),
    'user/UserLog/create': () => done(),
    'system/Upload/base64': signedIn(({ fields, keep }) => {
      const [, type, content] = String(fields.content).match(/^data:(image\/\w+);base64,(.+)$/) ?? []
      if (!content) return refuse('图片格式不正确')
      return done({
        url: keep(
          { name: type === 'image/png' ? 'drawn.png' : 'drawn.jpg', type, bytes: Buffer.from(content, 'base64') },
          'img',
        ),
      })
    }),
    'system/Qrcode/getQrCode': ({ fields }) => done({ path: codeFor(String(fields.url)) }),
    'system/Upload/FormUpload': signedIn(({ fields, file, keep }) => {
      if (!file) return refuse('没有收到文件')
      return done({ url: keep(file, fields.type === 'im' ? 'im' : 'img'), is_violation: 0 })
    }),
  },
  tables: () => ({ switches }),
  controls: {
    switches({ world }, fields) {
      world.switches = merge(world.switches, fields) as Switches
      return {}
    },
  },
}

/** A switch of `match` can also be set by its bare name. */
const pickKnown = (switches: object, match: object) =>
  Object.fromEntries(Object.entries(switches).filter(([name]) => name in match))
