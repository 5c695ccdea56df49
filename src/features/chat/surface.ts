import { type InjectionKey, inject } from 'vue'
import type { ChatMessage } from './message'

/** What a message asks of the list that it stands in. Asked at the moment of use, so that no message is drawn anew for it. */
interface Surface {
  /** False while the menu is open: then a tap only closes it. */
  takesTaps(): boolean
  /** The note that sounds now, by its id. */
  isPlaying(id: number | ''): boolean
  playVoice(id: number | '', path: string): void
  showPicture(path: string): void
  /** Opens a quoted text in full. */
  readQuote(text: string): void
  openMenu(message: ChatMessage, bubble: DOMRect): void
}

export const surfaceKey: InjectionKey<Surface> = Symbol('chat surface')

export function useSurface() {
  const surface = inject(surfaceKey)
  if (!surface) throw new Error('Messages stand in a message area')
  return surface
}
