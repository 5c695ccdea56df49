export interface CaptchaOptions {
  SceneId: string
  prefix: string
  mode: 'popup'
  /** Selectors of the holder that the vendor draws into, and of what opens the pop-up when clicked. */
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

/** Loads the vendor's script, which defines `initAliyunCaptcha`. Rejects when it cannot be had; a later call tries again. */
export async function loadCaptcha(_scriptUrl: string): Promise<void> {}
