// Puts the build for people into the projects for Android Studio and Xcode, with what each must know of its settings.
import { execFileSync } from 'node:child_process'
import { rmSync, writeFileSync } from 'node:fs'
import { loadEnv } from 'vite'
import { version } from '../package.json'

const settings = loadEnv('production', '.')

// Xcode reads no JSON. Android's project takes the version from package.json, and the rest from what Capacitor copies.
const [major, minor, patch] = version.split('.').map(Number)
const id = settings.VITE_APP_PACKAGE || 'app.velqa'
const forXcode = {
  PRODUCT_BUNDLE_IDENTIFIER: id,
  MARKETING_VERSION: version,
  CURRENT_PROJECT_VERSION: major * 10_000 + minor * 100 + patch,
  DEVELOPMENT_TEAM: settings.VITE_APPLE_TEAM,
  // Under these WeChat comes back to the app. Apple takes no app in which they are empty.
  WECHAT_APP_ID: settings.VITE_WECHAT_APP_ID || id,
  LINK_HOST: settings.VITE_WECHAT_APP_LINK ? new URL(settings.VITE_WECHAT_APP_LINK).host : 'localhost',
}
const lines = Object.entries(forXcode).map(([name, value]) => `${name} = ${value ?? ''}\n`)
writeFileSync('ios/settings.xcconfig', lines.join(''))

// Capacitor's command line wants a newer Node than the rest of the project.
const tools = ['--package=node@24.24.0', '--package=@capacitor/cli@8.6.3']
execFileSync('npm', ['exec', '--yes', ...tools, '--call', 'cap sync'], {
  stdio: 'inherit',
  shell: process.platform === 'win32',
})

// The shell would read all of the purchases' script at every start. The app fetches it when it is needed.
rmSync('ios/App/App/public/plugins', { recursive: true })
writeFileSync(
  'ios/App/App/public/cordova_plugins.js',
  "cordova.define('cordova/plugin_list', (require, exports, module) => {\n  module.exports = []\n})\n",
)
