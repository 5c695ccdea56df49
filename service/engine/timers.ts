/** What is to happen later in the present world. A fresh one begins without any of it. */
export class Timers {
  private readonly waiting = new Set<NodeJS.Timeout>()

  after(ms: number, act: () => void) {
    const timer = setTimeout(() => {
      this.waiting.delete(timer)
      act()
    }, ms)
    timer.unref()
    this.waiting.add(timer)
  }

  clear() {
    for (const timer of this.waiting) clearTimeout(timer)
    this.waiting.clear()
  }
}
