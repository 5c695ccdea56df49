import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

/** Draws no windows and needs half the effort for a page: good for tests, not for measuring what people will have. */
export const WINDOWLESS = 'chromium-headless-shell'

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'microsoft-edge', WINDOWLESS]
const PLACES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
  'C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe',
]

/** The browser for tests and benchmark: the one named in `CHROMIUM`, one of this machine, or the packaged one. */
export async function findBrowser(...preferred: string[]): Promise<string> {
  const folders = (process.env.PATH ?? '').split(delimiter)
  const onPath = [...preferred, ...NAMES].flatMap((name) => folders.map((folder) => join(folder, name)))
  return process.env.CHROMIUM || [...onPath, ...PLACES].find(existsSync) || unpackBrowser()
}

/** Comes with `scripts/ready.mjs` where no browser is installed. With this setting it brings its own libraries. */
async function unpackBrowser(): Promise<string> {
  process.env.AWS_EXECUTION_ENV ??= 'AWS_Lambda_nodejs20.x'
  const name = '@sparticuz/chromium'
  const { default: chromium } = await import(name)
  return chromium.executablePath()
}
