import { Media } from '@capacitor-community/media'
import { app } from '@/platform/app'
import { toBase64 } from '@/platform/device/pictures'
import type { Album } from '.'

const NAME = 'Velqa'

export const album: Album = {
  async save(url, name = `${Date.now()}.jpg`) {
    try {
      const reply = await fetch(url)
      if (!reply.ok) return false
      const path = await toBase64(await reply.blob())
      // The ending follows from the picture itself.
      const fileName = name.replace(/\.\w+$/, '')
      await Media.savePhoto({ path, fileName, albumIdentifier: await findAlbum() })
      return true
    } catch (error) {
      console.warn(error)
      return false
    }
  },
}

/** An iPhone puts pictures among all others; Android wants a folder, which it refuses to make twice. */
async function findAlbum() {
  if (app.platform === 'ios') return
  await Media.createAlbum({ name: NAME }).catch(() => {})
  return `${(await Media.getAlbumsPath()).path}/${NAME}`
}
