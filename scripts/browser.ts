import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'microsoft-edge']
const PLACES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
  'C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe',
]

/** The browser for tests and benchmark: the one named in `CHROMIUM`, one of this machine, or the packaged one. */
export async function findBrowser(): Promise<string> {
  const onPath = (process.env.PATH ?? '').split(delimiter).flatMap((folder) => NAMES.map((name) => join(folder, name)))
  return process.env.CHROMIUM || [...onPath, ...PLACES].find(existsSync) || unpackBrowser()
}

/** Comes with `scripts/ready.mjs` where no browser is installed. With this setting it brings its own libraries. */
async function unpackBrowser(): Promise<string> {
  process.env.AWS_EXECUTION_ENV ??= 'AWS_Lambda_nodejs20.x'
  const name = '@sparticuz/chromium'
  const { default: chromium } = await import(name)
  return chromium.executablePath()
}
