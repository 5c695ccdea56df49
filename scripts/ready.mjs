// Gets a fresh clone ready: packages, and with --browser also a Chromium for the browser tests. Only Node's own modules.
import { execFileSync, spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { delimiter, join } from 'node:path'

const run = (command, ...args) => execFileSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32' })

const installed = 'node_modules/.package-lock.json'
if (!existsSync(installed) || statSync(installed).mtimeMs < statSync('package-lock.json').mtimeMs) {
  run('npm', 'ci', '--include=dev')
}

if (process.argv.includes('--browser') && !findBrowser()) {
  const isRoot = process.getuid?.() === 0
  if (isRoot && spawnSync('apt-get', ['--version']).status === 0) {
    run('apt-get', 'update')
    const packages = ['chromium', 'chromium-headless-shell', 'fonts-wqy-microhei']
    run('apt-get', 'install', '-y', '--no-install-recommends', ...packages)
  } else if (process.platform === 'linux' && process.arch === 'x64') {
    run('npm', 'install', '--no-save', '--no-package-lock', '@sparticuz/chromium@143.0.4')
  } else {
    console.error('The browser tests need Chromium, Chrome or Edge: install one, or name its program in CHROMIUM.')
    process.exit(1)
  }
}

/** The same places as `scripts/browser.ts`, which the tests ask once the packages are there. */
function findBrowser() {
  const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'microsoft-edge']
  const folders = (process.env.PATH ?? '').split(delimiter)
  const places = [...names, 'chromium-headless-shell'].flatMap((name) => folders.map((folder) => join(folder, name)))
  places.push(
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
    'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
    'C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe',
    'node_modules/@sparticuz/chromium/package.json',
  )
  return process.env.CHROMIUM || places.find(existsSync)
}
