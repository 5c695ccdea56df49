import { expect, test, vi } from 'vitest'

const page = (release: string) =>
  `<title>Velqa</title><script type="module" src="./assets/start-${release}.js"></script>`

/** What a window that has started with the first release thinks when it finds this in place of its page. */
async function finds(text: string | Error) {
  vi.resetModules()
  vi.stubGlobal('fetch', async () => {
    if (text instanceof Error) throw text
    return new Response(text)
  })
  const { isReplaced } = await import('./release')
  return Promise.all([isReplaced(), isReplaced()])
}

test('a window starts anew once for each newer release, and for nothing else', async () => {
  const started = new DOMParser().parseFromString(page('one'), 'text/html')
  vi.spyOn(document, 'querySelectorAll').mockImplementation((names: string) => started.querySelectorAll(names))
  expect(await finds(new TypeError('offline'))).toEqual([false, false])
  expect(await finds('<h1>Log in to this network</h1>')).toEqual([false, false])
  expect(await finds(page('one'))).toEqual([false, false])
  expect(await finds(page('two'))).toEqual([true, true])
  // The server names it, and gave the first one again.
  expect(await finds(page('two'))).toEqual([false, false])
  expect(await finds(page('three'))).toEqual([true, true])
})
