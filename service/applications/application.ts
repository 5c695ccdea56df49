declare module '../engine/world' {
  interface Person {
    /** To listen to others. There is one, whatever its kind. */
    application?: Application
  }
}

export interface Application {
  id: number
  /** 1 listener, 2 counsellor. */
  identity: 1 | 2
  /** 0 waits for its review, 1 accepted, 2 refused. */
  status: 0 | 1 | 2
  /** As it was sent. */
  record: Record<string, unknown>
  tags: Tag[]
  skill_title: { title: string; is_auth: number }[]
}
interface Tag {
  id: number
  name: string
  is_system: number
  children?: Tag[]
}
