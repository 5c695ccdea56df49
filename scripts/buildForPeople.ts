import { readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'
import { build } from 'vite'

/** For a local service: with the stand-in's settings, whatever those of this machine are. */
export async function buildForPeople(outDir: string) {
  for (const name of Object.keys(process.env)) if (name.startsWith('VITE_')) delete process.env[name]
  Object.assign(process.env, parseEnv(readFileSync('.env.standin', 'utf8')), { NODE_ENV: 'production' })
  await build({ envDir: false, logLevel: 'error', build: { outDir, emptyOutDir: true } })
}
