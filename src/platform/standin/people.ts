/** Somebody of the local service's cast, as another app on this phone would know them. */
export async function lookUp(id: number): Promise<{ id: number; nickname: string; headimg: string; phone: string }> {
  const reply = await fetch('/control/world', { method: 'POST', body: JSON.stringify({ path: `people.${id}` }) })
  return (await reply.json()).value
}
