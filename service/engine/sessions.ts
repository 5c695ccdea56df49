import { randomBytes } from 'node:crypto'

/** Who holds which token. Scenes leave it alone. */
export class Sessions {
  private readonly owners = new Map<string, number>()
  private readonly present = new Map<number, string>()
  private readonly replaced = new Set<string>()

  /** The person's present token, or a first one. */
  token(id: number): string {
    return this.present.get(id) ?? this.create(id)
  }

  /** A new token; the earlier one counts as replaced from now on. */
  replace(id: number): { token: string; earlier?: string } {
    const earlier = this.present.get(id)
    if (earlier) {
      this.end(earlier)
      this.replaced.add(earlier)
    }
    return { token: this.create(id), earlier }
  }

  end(token: string) {
    const id = this.owners.get(token)
    if (id === undefined) return
    this.owners.delete(token)
    this.present.delete(id)
  }

  owner(token: string): number | undefined {
    return this.owners.get(token)
  }

  isReplaced(token: string): boolean {
    return this.replaced.has(token)
  }

  private create(id: number): string {
    const token = randomBytes(16).toString('hex')
    this.owners.set(token, id)
    this.present.set(id, token)
    return token
  }
}
