import type { InjectionKey, Ref } from 'vue'

/** A part of a page that scrolls by itself, as the lists within it see it. */
export interface Pane {
  /** False while another pane is on the screen. */
  isCurrent: Ref<boolean>
  onReachEnd(fn: () => void): void
}
export const paneKey: InjectionKey<Pane> = Symbol('pane')
