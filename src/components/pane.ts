import type { InjectionKey, Ref } from 'vue'

/** A part of a page that scrolls by itself, as a list within it knows it. */
export interface Pane {
  /** Only one of several can be seen. */
  isCurrent: Ref<boolean>
  onReachEnd(fn: () => void): void
}
export const paneKey: InjectionKey<Pane> = Symbol('pane')
