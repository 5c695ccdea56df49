import { createPort } from '@/platform/port'

export interface CaptchaOptions {
  SceneId: string
  prefix: string
  mode: 'popup'
  /** Selectors of the holder that the vendor draws into, and of what opens the pop-up when it is clicked. */
  element: string
  button: string
  captchaVerifyCallback(param: string): Promise<{ captchaResult: boolean; bizResult: boolean }>
  onBizResultCallback(): void
  getInstance(): void
  slideStyle: { width: number; height: number }
  language: 'cn'
}

declare global {
  interface Window {
    initAliyunCaptcha?(options: CaptchaOptions): void
  }
}

export interface Captcha {
  /** Fetches the vendor's script. Rejects when it cannot be had; the next call tries again. */
  load(scriptUrl: string): Promise<void>
  /** Once it is loaded. */
  build(options: CaptchaOptions): Promise<void>
}

export const captcha = createPort<Captcha>({
  async load(scriptUrl) {
    if (!window.initAliyunCaptcha) await addScript(scriptUrl)
  },
  async build(options) {
    window.initAliyunCaptcha?.(options)
  },
})

/** Left alone, a browser waits for minutes. */
const PATIENCE_MS = 12_000

const addScript = (url: string) =>
  new Promise<void>((resolve, reject) => {
    const script = document.createElement('script')
    const fail = () => {
      script.remove()
      reject(new Error('The captcha did not load'))
    }
    const timer = setTimeout(fail, PATIENCE_MS)
    script.src = url
    script.onload = () => {
      clearTimeout(timer)
      resolve()
    }
    script.onerror = fail
    document.head.append(script)
  })
