/** A value that is there at once would have to lie until its side is loaded: all members of a port are asynchronous. */
type Asynchronous<Side> = { [Name in keyof Side]: (...given: never[]) => Promise<unknown> }

const sides = new WeakMap<object, () => Promise<object>>()

/**
 * What stands between the app and a vendor, or a service of the phone. Out of the box it is what a browser has.
 * Another side is plugged in where the app starts, and nowhere else.
 */
export function createPort<Side extends Asynchronous<Side>>(browser: Side): Side {
  const port = {} as Side
  for (const name of Object.keys(browser) as (keyof Side)[]) {
    const call = async (...given: never[]) => {
      const side = ((await sides.get(port)?.()) as Side | undefined) ?? browser
      return side[name](...given)
    }
    port[name] = call as Side[keyof Side]
  }
  return port
}

/** The side is loaded at the first call. */
export function plugIn<Side extends object>(port: Side, load: () => Promise<Side>) {
  sides.set(port, load)
}

/** The answer of everything that cannot be had here. Whether it can, people are told by `isAvailable` beforehand. */
export const unavailable = async () => undefined
