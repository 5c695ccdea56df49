import { readFile } from 'node:fs/promises'
import type { RequestListener } from 'node:http'
import { extname, join, normalize } from 'node:path'

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.woff2': 'font/woff2',
  '.mp3': 'audio/mpeg',
}

/** Serves the built app. An address without a file gets the app's page, which finds its way from there. */
export function serveFolder(folder: string, socketPort: number): RequestListener {
  return async (request, response) => {
    try {
      const path = normalize(new URL(request.url ?? '/', 'http://localhost').pathname)
      // The page names its files from where it stands, and providers come back to deeper addresses.
      const file = extname(path) ? path.replace(/^.*(?=\/assets\/)/, '') : '/index.html'
      const bytes = await readFile(join(folder, file))
      const body = file === '/index.html' ? standInPage(bytes.toString(), socketPort) : bytes
      response.writeHead(200, { 'content-type': types[extname(file)] ?? 'application/octet-stream' }).end(body)
    } catch {
      response.writeHead(404).end()
    }
  }
}

/** Tells the page where its web socket is. */
export const standInScript = (socketPort: number) => `window.standIn = ${JSON.stringify({ socketPort })}`

const standInPage = (page: string, socketPort: number) =>
  page.replace('<head>', `<head><script>${standInScript(socketPort)}</script>`)
