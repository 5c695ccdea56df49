import './tokens.css'
import './platform/pages/base.css'
import { type Component, createApp } from 'vue'
import { showToast } from '@/platform/messages'
import { startPages } from '@/platform/pages/stack'
import App from './App.vue'
import { routes, tabs } from './common/routes'

const pageFiles = import.meta.glob<{ default: Component }>('./pages/**/*.vue')
const icons = import.meta.glob<string>('./static/tabbar/*.svg', { eager: true, import: 'default' })

await startPages({
  routes,
  tabs: tabs.map((tab) => ({
    ...tab,
    icon: icons[`./static/tabbar/${tab.icon}.svg`],
    selectedIcon: icons[`./static/tabbar/${tab.icon}-selected.svg`],
  })),
  load: (path) => pageFiles[`./${path}.vue`]?.(),
  onFailure: () => showToast('页面没有打开，请检查网络后再试'),
})
createApp(App).mount('#app')
