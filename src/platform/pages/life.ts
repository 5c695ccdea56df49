import { type Component, reactive, ref, shallowRef } from 'vue'
import type { PagePath } from '@/platform/register'
import type { Route } from './route'

interface Hooks {
  show: () => void
  ready: () => void
  hide: () => void
  unload: () => void
  pullDown: () => void
  reachBottom: () => void
  scroll: (top: number) => void
  tabTap: () => void
  back: () => unknown
  typed: () => unknown
}

/** One page in the stack, with what its components asked to hear of. One path may stand in the stack twice. */
export class Page {
  readonly title
  readonly visible = ref(false)
  readonly isPulledDown = reactive({ value: false })
  /** False while a page that was restored has not been uncovered yet. */
  readonly isFetched = shallowRef(false)
  /** What draws the page; none when its file does not exist yet. */
  component: Component | undefined
  /** The element that scrolls. */
  scroller: HTMLElement | undefined
  /** From its first show on. */
  isReady = false
  private readonly ending = new AbortController()
  /** Tells that the page has been closed or replaced. */
  readonly gone = this.ending.signal
  private readonly hooks = new Map<keyof Hooks, Set<Hooks[keyof Hooks]>>()

  constructor(
    readonly id: number,
    readonly path: PagePath,
    public query: Record<string, string>,
    public url: string,
    readonly route: Route,
    readonly fetch: (path: string) => Promise<{ default: Component } | undefined>,
  ) {
    this.title = ref(route.title)
  }

  /** What the app sees of the page. */
  get entry() {
    const { id, path, query, url, isPulledDown, gone } = this
    return { id, path, query, url, isPulledDown, gone }
  }

  /** Returns what ends the subscription. */
  on<Name extends keyof Hooks>(name: Name, hook: Hooks[Name]) {
    const hooks = this.hooks.get(name) ?? new Set()
    this.hooks.set(name, hooks.add(hook))
    return () => void hooks.delete(hook)
  }

  call<Name extends Exclude<keyof Hooks, 'back' | 'typed'>>(name: Name, ...values: Parameters<Hooks[Name]>) {
    for (const hook of [...(this.hooks.get(name) ?? [])]) run(hook, values)
  }

  /** Whether it stays. What lies over the page came after it, and is asked first. */
  keeps(name: 'back' | 'typed') {
    return [...(this.hooks.get(name) ?? [])].reverse().some((hook) => run(hook) === true)
  }

  /** Runs the page's refresh; the circle turns until the page stops it. */
  pullDown() {
    this.isPulledDown.value = Boolean(this.hooks.get('pullDown')?.size)
    this.call('pullDown')
  }

  show() {
    if (this.visible.value) return
    this.visible.value = true
    this.call('show')
  }

  hide() {
    if (!this.visible.value) return
    this.visible.value = false
    this.call('hide')
  }

  unload() {
    this.visible.value = false
    this.call('unload')
    this.ending.abort()
  }
}

/** A hook that fails keeps neither the others nor a navigation from going on. */
function run(hook: Hooks[keyof Hooks], values: unknown[] = []) {
  try {
    return (hook as (...values: unknown[]) => unknown)(...values)
  } catch (error) {
    console.error(error)
  }
}
