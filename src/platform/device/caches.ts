/** Bytes that this app has in the browser's caches. */
export async function cacheSize() {
  const copies = await Promise.all((await openAll()).map((cache) => cache.matchAll()))
  const sizes = await Promise.all(copies.flat().map(async (copy) => (await copy.blob()).size))
  return sizes.reduce((sum, size) => sum + size, 0)
}

export async function clearCaches() {
  for (const name of await names()) await caches.delete(name)
}

const names = async () => ('caches' in globalThis ? caches.keys() : [])
const openAll = async () => Promise.all((await names()).map((name) => caches.open(name)))
