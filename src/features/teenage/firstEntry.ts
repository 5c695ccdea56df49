/** A new password on its way from the page of its first entry to that of its second. It is never stored. */
export const firstEntry = { password: '' }
