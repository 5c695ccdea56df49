import 'vant/lib/index.css'
import './tokens.css'
import { type Component, createApp } from 'vue'
import { showToast } from '@/platform/messages'
import { startPages } from '@/platform/pages/stack'
import App from './App.vue'
import { routes, tabs } from './common/routes'

const files = import.meta.glob<{ default: Component }>('./pages/**/*.vue')
const loaders = Object.fromEntries(Object.entries(files).map(([file, load]) => [file.slice(2, -4), load]))

startPages({ routes, tabs, loaders, onFailure: () => showToast('页面没有打开，请检查网络后再试') })
createApp(App).mount('#app')
