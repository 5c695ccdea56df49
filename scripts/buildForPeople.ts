import { readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'
import { build } from 'vite'

/** The service that hands out the page: everything is there. Without an address the start would spend its time complaining. */
const HERE = '/.'
const addresses = { VITE_API_URL: HERE, VITE_IMAGE_URL: HERE, VITE_OBJECT_URL: HERE, VITE_WEB_URL: HERE }

/** For a local service: with the stand-in's settings, whatever those of this machine are. */
export async function buildForPeople(outDir: string) {
  for (const name of Object.keys(process.env)) if (name.startsWith('VITE_')) delete process.env[name]
  Object.assign(process.env, parseEnv(readFileSync('.env.standin', 'utf8')), addresses, { NODE_ENV: 'production' })
  await build({ envDir: false, logLevel: 'error', build: { outDir, emptyOutDir: true } })
}
