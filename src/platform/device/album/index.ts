import { createPort } from '@/platform/port'

export interface Album {
  /** Keeps a picture where the person finds it among their own. Whether that worked. */
  save(url: string, name?: string): Promise<boolean>
}

/** Browsers have no album: there it is a download. */
export const album = createPort<Album>({
  async save(url, name = `${Date.now()}.jpg`) {
    try {
      const reply = await fetch(url)
      if (!reply.ok) return false
      const local = URL.createObjectURL(await reply.blob())
      Object.assign(document.createElement('a'), { href: local, download: name }).click()
      setTimeout(() => URL.revokeObjectURL(local), 60_000)
      return true
    } catch {
      return false
    }
  },
})
