import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'

/** Gives the file's path on the service. Without one the person has been told. */
export async function sendFile(filePath: Blob | string, directory = 'upload') {
  const reply = await api.POSTUPLOADFORMUPLOAD({ filePath, name: 'file', formData: { directory } }, { url: 'text!' })
  return hasSucceeded(reply) ? reply.data.url : undefined
}

/** The same for a picture that was cut or drawn on the phone, as a data address. */
export async function sendDrawn(content: string) {
  const reply = await api.POSTUPLOADBASE({ content, directory: 'upload' }, { url: 'text!' })
  return hasSucceeded(reply) ? reply.data.url : undefined
}
