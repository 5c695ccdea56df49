import { h, type VNode } from 'vue'
import { pictureAddress } from './richText'

const BLOCKS = new Set(
  'p div section article h1 h2 h3 h4 h5 h6 ul ol li dl dt dd blockquote pre center figure figcaption hr br table caption thead tbody tfoot tr td th'.split(
    ' ',
  ),
)
const INLINE = new Set('span b strong i em u s del ins small sub sup font code img a'.split(' '))

/** These vanish with what they hold; of other unknown tags the content stays. */
const DROPPED = new Set(
  'script style iframe frame object embed template noscript svg math head title textarea select form'.split(' '),
)

const ATTRIBUTES = ['align', 'valign', 'border', 'width', 'height', 'colspan', 'rowspan', 'alt', 'color']
const STYLES =
  /^(color|background-color|font-(size|weight|style)|text-(align|indent|decoration.*)|line-height|letter-spacing|vertical-align|width|height|(margin|padding|border)(-[a-z-]+)?)$/

/** The service's markup as elements of our own: listed tags and attributes, http(s) addresses, no handlers. */
export function drawMarkup(markup: string): (VNode | string)[] {
  return drawChildren(new DOMParser().parseFromString(markup, 'text/html').body)
}

function drawChildren(parent: Element): (VNode | string)[] {
  return [...parent.childNodes].flatMap((node) => {
    if (node.nodeType === Node.TEXT_NODE) return drawText(node)
    return node.nodeType === Node.ELEMENT_NODE ? drawElement(node as Element) : []
  })
}

function drawElement(element: Element): (VNode | string)[] {
  const tag = element.localName
  if (DROPPED.has(tag)) return []
  if (!BLOCKS.has(tag) && !INLINE.has(tag)) return drawChildren(element)

  const attributes: Record<string, unknown> = { style: safeStyle(element) }
  for (const name of ATTRIBUTES) if (element.hasAttribute(name)) attributes[name] = element.getAttribute(name)

  if (tag === 'img') {
    const address = pictureAddress(element.getAttribute('src') ?? '')
    return address ? [h('img', { ...attributes, src: address.href, loading: 'lazy' })] : []
  }
  if (tag === 'a') {
    const target = element.getAttribute('href') ?? ''
    if (/^https?:\/\//i.test(target)) Object.assign(attributes, { href: target, target: '_blank', rel: 'noopener' })
  }
  return [h(tag, attributes, drawChildren(element))]
}

/** Line feeds count as line breaks, except those that only lay out the source between two blocks. */
function drawText(node: Node) {
  let text = node.textContent ?? ''
  if (isEdge(node.previousSibling)) text = text.replace(/^\s*\n\s*/, '')
  if (isEdge(node.nextSibling)) text = text.replace(/\s*\n\s*$/, '')
  return text ? [text] : []
}

const isEdge = (neighbour: Node | null) => !neighbour || BLOCKS.has((neighbour as Element).localName)

function safeStyle(element: Element) {
  const style = (element as HTMLElement).style
  return (
    Array.from(style)
      .filter((name) => STYLES.test(name) && !style.getPropertyValue(name).includes('url('))
      .map((name) => `${name}:${style.getPropertyValue(name)}`)
      .join(';') || undefined
  )
}

/** What the service's markup says, for a line in a list. */
export const toText = (markup: string) => new DOMParser().parseFromString(markup, 'text/html').body.textContent.trim()
