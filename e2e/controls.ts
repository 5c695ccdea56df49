/** The stand-in's controls: `POST /control/NAME`. What it refuses fails the test. */
// biome-ignore lint/suspicious/noExplicitAny: every control answers with a record of its own
export type Control = (name: string, fields?: object) => Promise<any>

export function controlsOf(url: string) {
  const control: Control = async (name, fields = {}) => {
    const response = await fetch(`${url}/control/${name}`, { method: 'POST', body: JSON.stringify(fields) })
    const answer = await response.json()
    if (!response.ok) throw new Error(answer.error)
    return answer
  }
  /** A part of the world, such as `people.15.coins`. */
  const look = async (path: string) => (await control('world', { path })).value
  return { control, look }
}
