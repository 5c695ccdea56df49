const STORE = 'pictures'

/** Copies that this run has opened, by the address of their picture. */
const opened = new Map<string, string>()

/** The address of the copy that lies on the phone, or nothing. A picture without a copy gets one for the next time. */
export async function getImageCache(url: string) {
  if (!url || !('caches' in globalThis)) return ''
  if (!opened.has(url)) {
    const store = await caches.open(STORE)
    const copy = await store.match(url)
    if (copy) opened.set(url, URL.createObjectURL(await copy.blob()))
    else store.add(url).catch(() => {})
  }
  return opened.get(url) ?? ''
}

/** Bytes that the copies take. */
export async function imageCacheSize() {
  if (!('caches' in globalThis)) return 0
  const store = await caches.open(STORE)
  const copies = await store.matchAll()
  const sizes = await Promise.all(copies.map(async (copy) => (await copy.blob()).size))
  return sizes.reduce((sum, size) => sum + size, 0)
}

/** Pictures on the screen stay; every copy is fetched anew. */
export async function clearImageCache() {
  if ('caches' in globalThis) await caches.delete(STORE)
}
