import type { ServerResponse } from 'node:http'
import type { Received } from '../engine/http'
import type { Service } from '../engine/service'

declare module '../engine/world' {
  interface Person {
    followsAccount?: boolean
  }
}

/** Who scans the code first. */
const visitors = [15, 16, 1001]

/** Where the code of the official account leads: `/official-account` asks who one is, and with `id` they follow it. */
export function serveOfficialAccount({ world }: Service, { query }: Received, response: ServerResponse) {
  const follower = world.people[Number(query.get('id'))]
  if (follower) follower.followsAccount = true
  const links = visitors.map((id) => `<a href="?id=${id}">${world.people[id].nickname} 关注</a>`)
  response.writeHead(200, { 'content-type': 'text/html; charset=utf-8' }).end(`<!doctype html>
<html lang="zh-CN"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Velqa公众号</title><style>
body { margin: 0; padding: 56px 24px; font: 16px/1.6 sans-serif; color: #333; text-align: center }
a { display: block; max-width: 320px; margin: 12px auto; padding: 12px; border-radius: 12px; background: #07c160; color: #fff; text-decoration: none }
</style></head><body><h1>Velqa公众号</h1>${follower ? '<p>已关注</p>' : links.join('\n')}</body></html>`)
}
