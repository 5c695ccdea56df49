export interface Transferred {
  status: number
  /** A record when the service sent JSON, otherwise the text; nothing when it was empty. */
  body: unknown
}

interface Request {
  method: string
  headers: Record<string, string>
  body?: string
  timeoutMs: number
}

/** Sends one request. The reply rejects when it does not arrive whole in time, or was aborted. */
export function transfer(url: string, { timeoutMs, ...request }: Request) {
  const controller = new AbortController()
  const timer = setTimeout(() => controller.abort(), timeoutMs)
  const reply = fetch(url, { ...request, signal: controller.signal })
    .then(async (response): Promise<Transferred> => ({ status: response.status, body: parse(await response.text()) }))
    .finally(() => clearTimeout(timer))
  return { reply, abort: () => controller.abort() }
}

/** Sends a file or picture. On a weak network that may take long: it fails only when nothing has moved for the time given. */
export function transferLarge(
  url: string,
  content: FormData | string,
  headers: Record<string, string>,
  silenceMs: number,
) {
  return new Promise<Transferred>((resolve, reject) => {
    const request = new XMLHttpRequest()
    let timer: ReturnType<typeof setTimeout>
    const waitOn = () => {
      clearTimeout(timer)
      timer = setTimeout(() => request.abort(), silenceMs)
    }
    request.open('POST', url)
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
    request.upload.onprogress = waitOn
    request.onload = () => resolve({ status: request.status, body: parse(request.responseText) })
    request.onloadend = () => {
      clearTimeout(timer)
      reject(new Error('The upload did not arrive'))
    }
    waitOn()
    request.send(content)
  })
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text || undefined
  }
}
