import { type InjectionKey, inject, provide, type Ref, ref, watchEffect } from 'vue'
import { useVoice } from '@/common/use/useVoice'
import { previewPictures } from '@/platform/device/pictures'
import { interceptBack } from '@/platform/pages/stack'
import type { Look } from './look'
import { mediaAddress } from './media'
import type { ChatMessage } from './message'

/** What a message asks of the list that it stands in. Asked at the moment of use, so that no message is drawn anew for it. */
interface Surface {
  look: Look
  ticks?: Ticks
  /** False while the menu is open and a tap only closes it. */
  takesTaps(): boolean
  /** The note that sounds now, by its id. */
  isPlaying(id: number | ''): boolean
  playVoice(id: number | '', path: string): void
  showPicture(path: string): void
  /** Opens a quoted text in full. */
  readQuote(text: string): void
  openMenu(message: ChatMessage, bubble: DOMRect): void
}

/** Messages that can be chosen. */
export interface Ticks {
  has(message: ChatMessage): boolean
  toggle(message: ChatMessage): void
}

interface Hands {
  look: Look
  menu?: { isMenuOpen: boolean; openMenu: Surface['openMenu'] }
  ticks?: Ticks
}

const surfaceKey: InjectionKey<Surface> = Symbol('chat surface')

export function useSurface() {
  const surface = inject(surfaceKey)
  if (!surface) throw new Error('Messages stand in a message area')
  return surface
}

/** For whatever lists messages. */
export function provideSurface({ look, menu, ticks }: Hands) {
  const voice = useVoice()
  const soundingId = ref<number | ''>('')
  let isPreviewing = false

  provide(surfaceKey, {
    look,
    ticks,
    takesTaps: () => !look.yieldsToMenu || !menu?.isMenuOpen,
    isPlaying: (id) => soundingId.value === id && voice.isPlaying(),
    playVoice(id, path) {
      const wasPlaying = soundingId.value === id && voice.isPlaying()
      // A paused note begins anew.
      voice.stop()
      soundingId.value = id
      if (!wasPlaying) voice.toggle(mediaAddress(path))
    },
    async showPicture(path) {
      isPreviewing = true
      await previewPictures([mediaAddress(path)])
      isPreviewing = false
    },
    readQuote: (text) => (quoted.value = text),
    openMenu: (message, bubble) => menu?.openMenu(message, bubble),
  })

  const quoted = ref('')
  // Like a picture it fills the screen, and a system back ends only it.
  watchEffect((onCleanup) => {
    if (quoted.value) onCleanup(interceptBack(closeQuote))
  })
  function closeQuote() {
    quoted.value = ''
    return true
  }

  return { quoted: quoted as Readonly<Ref<string>>, closeQuote, isPreviewing: () => isPreviewing }
}
