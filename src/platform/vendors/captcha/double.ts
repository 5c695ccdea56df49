/*
 * Draws a slider pop-up into the page and drives it by pointer events. Building adds it hidden and
 * lets the caller's button open it. A pull to the right end calls captchaVerifyCallback, whose
 * captchaResult decides between passed and failed. The state kept on the track blocks further
 * pulls until show clears it.
 */
import type { Captcha, CaptchaOptions } from '.'
import './double.css'

/** A pop-up whose slider has to be pulled to the right end. */
export const captcha: Captcha = {
  async load() {},
  build: async (options) => draw(options),
}

function draw(options: CaptchaOptions) {
  const mask = create('div', 'aliyunCaptcha-mask')
  const popup = create('div', 'aliyunCaptcha-window-popup')
  popup.innerHTML = `
    <button type="button" id="aliyunCaptcha-btn-close" aria-label="关闭">×</button>
    <p>请完成安全验证</p>
    <div class="track"><span>请按住滑块，拖动到最右边</span><i id="aliyunCaptcha-sliding-slider"></i></div>`
  const track = find(popup, '.track')
  const label = find(track, 'span')
  const handle = find(track, 'i')
  track.style.cssText = `width:min(${options.slideStyle.width}px, 100%);height:${options.slideStyle.height}px`

  const show = (isOpen: boolean) => {
    mask.hidden = popup.hidden = !isOpen
    move(0)
    tell('', '请按住滑块，拖动到最右边')
  }
  const move = (x: number) => {
    track.style.setProperty('--x', `${x}px`)
  }
  const tell = (state: string, text: string) => {
    track.dataset.state = state
    label.textContent = text
  }

  // Where the pull began on the screen. While it is undefined, moves are ignored.
  let start: number | undefined
  const reach = () => track.clientWidth - handle.offsetWidth
  // Held between 0 and reach: with a track of 300 and a handle of 40, a pull of 400 counts as 260.
  const distance = (event: PointerEvent) => Math.min(Math.max(event.clientX - (start ?? event.clientX), 0), reach())

  handle.onpointerdown = (event) => {
    if (track.dataset.state) return
    start = event.clientX
    // Moves and the release still come to the handle when the pointer slips off it.
    handle.setPointerCapture(event.pointerId)
  }
  handle.onpointermove = (event) => start !== undefined && move(distance(event))
  handle.onpointercancel = () => {
    start = undefined
    move(0)
  }
  handle.onpointerup = async (event) => {
    // Two pixels short will do, so 258 of 260 passes. This has to come before start is cleared, as
    // distance measures from it.
    const isAtEnd = start !== undefined && distance(event) >= reach() - 2
    start = undefined
    if (!isAtEnd) return move(0)
    tell('checking', '验证中…')
    const { captchaResult } = await options.captchaVerifyCallback(`slide-${Date.now()}`)
    if (captchaResult) return tell('passed', '验证通过')
    tell('failed', '验证失败，请重试')
    // A pop-up closed in the meantime stays closed.
    setTimeout(() => popup.hidden || show(true), 1200)
  }

  show(false)
  mask.onclick = find(popup, 'button').onclick = () => show(false)
  find(document, options.button).addEventListener('click', () => show(true))
  document.body.append(mask, popup)
}

function create(tag: string, id: string) {
  const element = document.createElement(tag)
  element.id = id
  return element
}

const find = (parent: ParentNode, selector: string) => parent.querySelector(selector) as HTMLElement
