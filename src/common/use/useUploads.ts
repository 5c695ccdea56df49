import { computed, reactive } from 'vue'

export interface Upload {
  id: number
  /**
   * The picture to show: the copy on the phone, or the address of one that was there before. Empty if the app was
   * closed before the upload had ended: then the person has to choose it again.
   */
  preview: string
  /** Where the service keeps it, once it is there. */
  path: string
  state: 'running' | 'done' | 'failed'
}

interface Options {
  /** Sends one file and gives its path on the service, or nothing when it did not arrive. */
  send(file: string): Promise<string | undefined>
  /** Where a path can be seen. */
  toAddress(path: string): string
}

export type Uploads = ReturnType<typeof useUploads>

/**
 * Files on their way to the service, in the order chosen. As a field of a form it counts as the list of their paths:
 * that is kept in its draft, and sending waits until all have arrived.
 */
export function useUploads({ send, toAddress }: Options) {
  const uploads = reactive<Upload[]>([])
  const running = new Map<number, Promise<void>>()
  let lastId = 0

  function start(upload: Upload) {
    upload.state = 'running'
    const attempt = send(upload.preview)
      .catch(() => undefined)
      .then((path) => {
        upload.path = path ?? ''
        upload.state = path ? 'done' : 'failed'
        running.delete(upload.id)
      })
    running.set(upload.id, attempt)
  }

  function remove(upload: Upload) {
    const place = uploads.indexOf(upload)
    if (place >= 0) uploads.splice(place, 1)
    running.delete(upload.id)
  }

  /** Empty for what has not arrived. What is set takes the place of all. */
  const paths = computed({
    get: () => uploads.map(({ path }) => path),
    set(paths: string[]) {
      for (const upload of [...uploads]) remove(upload)
      for (const path of paths) {
        uploads.push({ id: ++lastId, preview: path && toAddress(path), path, state: path ? 'done' : 'failed' })
      }
    },
  })

  return Object.assign(paths, {
    uploads,
    remove,

    add(files: string[]) {
      for (const preview of files) {
        uploads.push({ id: ++lastId, preview, path: '', state: 'running' })
        start(uploads[uploads.length - 1])
      }
    },

    /** The same file, or another one in its place. */
    retry(upload: Upload, file = upload.preview) {
      if (upload.state !== 'failed' || !file) return
      upload.preview = file
      start(upload)
    },

    isRunning: () => running.size > 0,

    /** Every path in its order, once all have arrived; nothing when one has failed, which its state then shows. */
    async finish(): Promise<string[] | undefined> {
      while (running.size) await Promise.all(running.values())
      if (uploads.every(({ state }) => state === 'done')) return paths.value
    },
  })
}
