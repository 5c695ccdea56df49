/** So far beyond the screen a list is drawn, for whoever scrolls fast. */
const NEAR_PX = 2000

type Tell = (place: IntersectionObserverEntry) => void

/** One for each element that scrolls. */
const observers = new WeakMap<Element, IntersectionObserver>()
const followed = new WeakMap<Element, Tell>()
/** By the list. Asking for styles in the middle of drawing has the browser lay out everything at once. */
const scrollers = new WeakMap<Element, Element>()

/** Tells whenever an element has come near the screen, or got far from it. Returns what ends that. */
export function followPlace(element: Element, tell: Tell) {
  const list = element.parentElement ?? element
  const scroller = scrollers.get(list) ?? scrollerOf(list)
  scrollers.set(list, scroller)
  const observer = observers.get(scroller) ?? observe(scroller)
  followed.set(element, tell)
  observer.observe(element)
  return () => observer.unobserve(element)
}

function observe(scroller: Element) {
  const tellAll = (places: IntersectionObserverEntry[]) => {
    for (const place of places) followed.get(place.target)?.(place)
  }
  const observer = new IntersectionObserver(tellAll, { root: scroller, rootMargin: `${NEAR_PX}px 0px` })
  observers.set(scroller, observer)
  return observer
}

function scrollerOf(element: Element): Element {
  const isScroller = /auto|scroll/.test(getComputedStyle(element).overflowY)
  return isScroller || !element.parentElement ? element : scrollerOf(element.parentElement)
}
