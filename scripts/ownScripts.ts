import { createHash } from 'node:crypto'
import type { Plugin } from 'vite'

/**
 * NetEase's package for calls writes functions as it runs, and both it and Qiniu's bring worklets along. The only other
 * scripts in the app are its own files.
 */
const forCalls = ['blob:', "'unsafe-eval'"]

/** Nothing runs in a built page but the scripts that it knows: whatever else a package would fetch, the browser refuses. */
export function ownScripts(): Plugin {
  let captcha: string[] = []
  return {
    name: 'own-scripts',
    apply: 'build',
    configResolved({ env }) {
      // The vendor's script fetches more from the hosts beside its own.
      const domain = env.VITE_CAPTCHA_SCRIPT?.match(/^https:\/\/[^./]+\.([^/]+\.[^/]+)\//)?.[1]
      if (domain) captcha = [`https://*.${domain}`]
    },
    transformIndexHtml: {
      order: 'post',
      handler: (html, { path }) =>
        allowOnly(html, path.endsWith('/scan.html') ? ['https://res.wx.qq.com'] : [...forCalls, ...captcha]),
    },
  }
}

/** The policy stands in the page itself, since it names the scripts that are written there. */
export function allowOnly(html: string, sources = forCalls) {
  const written = [...html.matchAll(/<script(?: type="module")?>(.*?)<\/script>/gs)].map(([, text]) => hash(text))
  const policy = [
    ['script-src', "'self'", ...sources, ...written],
    ['worker-src', "'self'", 'blob:'],
    ['object-src', "'none'"],
    ['base-uri', "'none'"],
  ]
  const content = policy.map((rule) => rule.join(' ')).join('; ')
  return html.replace(
    '<meta charset="utf-8">',
    (charset) => `${charset}\n    <meta http-equiv="Content-Security-Policy" content="${content}">`,
  )
}

const hash = (text: string) => `'sha256-${createHash('sha256').update(text).digest('base64')}'`
