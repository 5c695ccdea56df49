import './tokens.css'
import './platform/pages/base.css'
import { type Component, createApp } from 'vue'
import App from './App.vue'
import { api } from './common/api'
import { type PagePath, routes, tabs } from './common/routes'
import { shared } from './common/shared'
import { launch } from './common/start'
import { callPages } from './common/store/callPages'
import { tabIcons } from './common/tabIcons'
import { askForFirstPage } from './firstQuestions'
import { joinFeatures } from './joinFeatures'
import { whenIdle } from './platform/idle'
import { showToast } from './platform/messages'
import { shownAddress } from './platform/pages/history'
import { pages, startAnew, startPages } from './platform/pages/stack'
import { plugIn } from './platform/port'
import { isReplaced } from './platform/release'
import { storage } from './platform/storage'
import { callEngines } from './platform/vendors/callEngines'
import { appConfig } from './settings'

/** Qiniu knows the service by the token of each call. */
const plugInCalls = () =>
  plugIn(callEngines, async () => {
    const { webCallEngines } = await import('./platform/vendors/callEngines/web')
    const { tencentCallId, neteaseCallKey } = appConfig
    return webCallEngines({ tencent: Boolean(tencentCallId), netease: Boolean(neteaseCallKey), qiniu: true })
  })

const files = import.meta.glob<{ default: Component }>('./pages/**/*.vue')
/** What is a tap away comes before the tap, since the network may be gone by then. */
const near = [...tabs.map(({ path }) => path), 'pages/login/login', 'pages/module_utterance/chat'] satisfies PagePath[]
/** So long the first page waits for what it shows. */
const PATIENCE_MS = 100

start()

/** Pages import what this file brings with it, so nothing here may be awaited at its top. */
async function start() {
  if (import.meta.env.MODE === 'standin') {
    const { prepareWindow } = await import('./platform/standin')
    await prepareWindow()
    Object.assign(window.velqa, { user: shared.$user, tools: shared.TOOLS, store: shared.$store, api })
  } else plugInCalls()

  // A phone's shell puts it there before the first script.
  if ('Capacitor' in window) (await import('./platform/shell')).prepareShell(appConfig.shell)

  // The kit's controls and the pull-down only know fingers.
  if (!('ontouchstart' in window)) import('@vant/touch-emulator')

  const isLeftBehind = async () => !pages.isTop(...callPages) && (await isReplaced())
  // What is no page, such as the recorder, comes in files of its own too.
  addEventListener('vite:preloadError', async () => (await isLeftBehind()) && startAnew())

  const firstPage = startPages({
    routes,
    tabs: tabs.map((tab) => ({ ...tab, icon: tabIcons[tab.icon] })),
    load: (path) => files[`./${path}.vue`]?.(),
    has: (path) => `./${path}.vue` in files,
    isReplaced: isLeftBehind,
    onFailure: () => showToast('页面没有打开，请检查网络后再试'),
  })
  joinFeatures()
  let answers: Promise<unknown> | undefined
  const isGoingOn = launch(() => {
    answers = askForFirstPage(shownAddress())
  })
  if (!isGoingOn) return
  await firstPage
  // Answers that are nearly here are drawn at once, not after an empty page.
  await Promise.race([answers, new Promise((resolve) => setTimeout(resolve, PATIENCE_MS))])

  const app = createApp(App)
  Object.assign(app.config.globalProperties, shared)
  app.mount('#app')
  if (storage.get('window_paying')) import('./features/payment/lateResults').then(({ comeBack }) => comeBack())

  await answers
  whenIdle(() => {
    for (const path of near) files[`./${path}.vue`]?.().catch(() => {})
  })
}
