type Port = { [Name in string]: (...given: never[]) => unknown }

/** A port whose vendor loads at the first call. So every call answers later, or not at all. */
export const lazily = <Given extends object>(load: () => Promise<Given>): Given =>
  new Proxy({} as Given, {
    get:
      (_, name: string) =>
      async (...given: never[]) =>
        ((await load()) as Port)[name]?.(...given),
  })
