import type { Server } from 'node:http'
import { createServer } from 'vite'
import { standInScript } from './engine/files/folder'
import { startService } from './start'

const port = Number(process.env.PORT ?? 5173)
const socketPort = Number(process.env.SOCKET_PORT ?? 8282)

async function serveSources(server: Server) {
  const vite = await createServer({
    mode: 'standin',
    server: { middlewareMode: true, hmr: { server } },
    plugins: [
      {
        name: 'stand-in',
        transformIndexHtml: () => [{ tag: 'script', injectTo: 'head-prepend', children: standInScript(socketPort) }],
      },
    ],
  })
  return vite.middlewares
}

const { url } = await startService({ port, socketPort, app: serveSources }).catch(explain)
console.log(`
Velqa is running, together with its stand-in service:

  ${url}/            signed out
  ${url}/?user=15    as a person who looks for help
  ${url}/?user=27    as a listener

Each window keeps its own storage: open two and let them talk.`)

function explain(error: NodeJS.ErrnoException & { port?: number }): never {
  if (error.code !== 'EADDRINUSE') throw error
  const setting = error.port === port ? 'PORT' : 'SOCKET_PORT'
  console.error(`Port ${error.port} is taken. End the program that uses it, or choose another one with ${setting}.`)
  process.exit(1)
}
