import type { ServerResponse } from 'node:http'
import { setTimeout as sleep } from 'node:timers/promises'
import app from '../../package.json' with { type: 'json' }
import type { Received } from '../engine/http'
import type { Service } from '../engine/service'
import { done, type Subject } from '../engine/subject'

declare module '../engine/world' {
  interface World {
    /** The app's newest version. */
    release: {
      version: string
      home_pop: boolean
      version_pop: boolean
      /** 1: nobody goes on without it. */
      update_type: number
      note: string
      android_down_url: string
      ios_down_url: string
      /** How its package answers. */
      status: number
    }
  }
}

const NEXT = '3.2.0'
const PARTS = 40
const PART = Buffer.alloc(25_000)
const PART_MS = 40

/** New versions of the app, and the address from which a phone loads them. */
export const update: Subject = {
  paths: {
    'system/System/getVersion'({ world }) {
      const { status, ...shown } = world.release
      return done(shown)
    },
  },
  tables: () => ({
    release: {
      version: app.version,
      home_pop: true,
      version_pop: true,
      update_type: 0,
      note: '<p>1. 找倾听师更快了</p><p>2. 网络不好时，写下的话不会丢</p><p>3. 夜间界面更柔和</p>',
      android_down_url: `/packages/velqa-${NEXT}.apk`,
      ios_down_url: '',
      status: 200,
    },
  }),
  scenes: {
    offers(world) {
      world.release.version = NEXT
    },
  },
  sites: { packages: servePackage },
}

/** Slowly, so that one sees it come. */
async function servePackage({ world }: Service, _: Received, response: ServerResponse) {
  response.writeHead(world.release.status, { 'content-length': PARTS * PART.length })
  for (let part = 0; part < PARTS && !response.destroyed; part++) {
    response.write(PART)
    await sleep(PART_MS)
  }
  response.end()
}
