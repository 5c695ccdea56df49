/** Of what will stand where one waits; `talk` is a chat. */
export type Shape = 'rows' | 'cards' | 'text' | 'talk'
