/*
 * Cuts a multipart body at its boundary and sorts the parts by their headers. It works on buffers
 * because a file's bytes may not survive being turned into text; only headers and plain fields
 * become strings.
 */
import type { Upload } from './subject'

/** Reads a multipart form: texts become fields, the one file stands apart. */
export function readForm(body: Buffer, boundary: string): { fields: Record<string, string>; file?: Upload } {
  const fields: Record<string, string> = {}
  let file: Upload | undefined
  for (const part of split(body, Buffer.from(`--${boundary}`))) {
    const headEnd = part.indexOf('\r\n\r\n')
    if (headEnd < 0) continue
    const head = part.subarray(0, headEnd).toString()
    // Skips the four bytes of the blank line, and at the end the line break before the next
    // boundary.
    const bytes = part.subarray(headEnd + 4, part.length - 2)
    // The sign before `name` keeps `filename=` from matching.
    const name = head.match(/[; ]name="([^"]*)"/)?.[1] ?? ''
    const fileName = head.match(/filename="([^"]*)"/)?.[1]
    if (fileName === undefined) fields[name] = bytes.toString()
    else file = { name: fileName, type: head.match(/content-type: *(\S+)/i)?.[1] ?? 'application/octet-stream', bytes }
  }
  return { fields, file }
}

function split(body: Buffer, boundary: Buffer): Buffer[] {
  const parts: Buffer[] = []
  let start = body.indexOf(boundary)
  while (start >= 0) {
    const end = body.indexOf(boundary, start + boundary.length)
    // What follows the last boundary has no end and is left out.
    if (end > 0) parts.push(body.subarray(start + boundary.length, end))
    start = end
  }
  return parts
}
