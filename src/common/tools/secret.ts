/** Travels to a provider and back: whoever returns without it did not set out in this browser. */
export const createSecret = () =>
  [...crypto.getRandomValues(new Uint32Array(3))].map((part) => part.toString(36)).join('')
