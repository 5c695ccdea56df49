import { readState, returnAddress } from '../../src/features/login/h5/scan'

/** WeChat's widget for websites draws the code. */
declare const WxLogin: new (options: {
  id: string
  appid: string
  scope: 'snsapi_login'
  redirect_uri: string
  state: string
  style: 'black'
  href: string
}) => unknown

const isLocal = import.meta.env.MODE === 'standin'
const redirect = isLocal
  ? `${location.origin}/pages/login/h5/scantransfer`
  : returnAddress(location, import.meta.env.VITE_DEV_WEB_SEGMENT ?? '')

const script = document.createElement('script')
script.src = isLocal ? '/provider/wxLogin.js' : 'https://res.wx.qq.com/connect/zh_CN/htmledition/js/wxLogin.js'
script.onload = () =>
  new WxLogin({
    id: 'login_container',
    appid: import.meta.env.VITE_WECHAT_WEBSITE_ID ?? '',
    scope: 'snsapi_login',
    redirect_uri: encodeURIComponent(redirect),
    state: readState(location.search),
    style: 'black',
    href: '',
  })
document.head.append(script)

for (const button of document.querySelectorAll('button')) {
  const { page } = button.dataset
  button.onclick = () => (page ? openPage(page) : history.back())
}

/** The app in which this page stands opens it; without one it takes the place of this page. */
function openPage(page: string) {
  if (parent === window) location.assign(`../../#${page}`)
  else parent.location.hash = page
}
