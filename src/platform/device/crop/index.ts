interface Cut {
  /** Of its sides, in pixels. */
  size?: number
  /** It will be shown with its corners; a head has none. */
  isSquare?: boolean
}

/** Somebody chooses a square part of a picture. A data address, or nothing when they leave. */
export async function cropPicture(url: string, cut: Cut = {}): Promise<string | undefined> {
  const [{ present }, { default: Cropper }] = await Promise.all([
    import('@/platform/view/present'),
    import('./Cropper.vue'),
  ])
  return present<string>(Cropper, { url, ...cut })
}
