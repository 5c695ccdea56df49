import { type Component, createApp } from 'vue'
import { interceptBack } from '@/platform/pages/stack'

/** Shows something above the whole app until it is answered. Unless it only floats, a system back ends it. */
export function present<Answer>(view: Component, props: object = {}, takesBack = true): Promise<Answer | undefined> {
  return new Promise((resolve) => {
    const host = document.createElement('div')
    const answer = (value?: Answer) => {
      stopListening()
      sheet.unmount()
      host.remove()
      resolve(value)
    }
    const stopListening = interceptBack(() => {
      if (takesBack) answer()
      return takesBack
    })
    const sheet = createApp(view, { ...props, onAnswer: answer })
    document.querySelector('#app')?.append(host)
    sheet.mount(host)
  })
}
