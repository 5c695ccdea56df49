import { reactive } from 'vue'

interface Upload {
  id: number
  /** What can be shown at once: the copy on the phone, or the address of a picture that was there before. */
  preview: string
  /** Where the service keeps it, once it is there. */
  path: string
  state: 'running' | 'done' | 'failed'
}

interface Options {
  /** Sends one file and gives its path on the service, or nothing when it did not arrive. */
  send(file: string): Promise<string | undefined>
}

/** Files on their way to the service, in the order chosen. Saving asks `finish()`, which waits for those that still run. */
export function useUploads({ send }: Options) {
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

  return {
    uploads,

    add(files: string[]) {
      for (const preview of files) {
        uploads.push({ id: ++lastId, preview, path: '', state: 'running' })
        start(uploads[uploads.length - 1])
      }
    },

    /** Takes over what the service has already. */
    keep(paths: string[], toAddress: (path: string) => string) {
      for (const path of paths) uploads.push({ id: ++lastId, preview: toAddress(path), path, state: 'done' })
    },

    retry(upload: Upload) {
      if (upload.state === 'failed') start(upload)
    },

    remove(upload: Upload) {
      const place = uploads.indexOf(upload)
      if (place >= 0) uploads.splice(place, 1)
      running.delete(upload.id)
    },

    /** Every path in its order, once all have arrived; nothing when one has failed, which its state then shows. */
    async finish(): Promise<string[] | undefined> {
      while (running.size) await Promise.all(running.values())
      if (uploads.every(({ state }) => state === 'done')) return uploads.map(({ path }) => path)
    },
  }
}
