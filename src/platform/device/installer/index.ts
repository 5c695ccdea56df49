import { createPort, unavailable } from '@/platform/port'

/** Brings the app's own new package onto the phone. Only Android lets an app do that. */
export interface Installer {
  /** Tells how much of it is there, 0 to 1, and resolves to what came. Nothing when it broke off. */
  download(address: string, onProgress: (share: number) => void): Promise<{ status: number; path: string } | undefined>
  /** The system asks the person. Whether it has been installed. */
  install(path: string): Promise<boolean | undefined>
  /** Shows or changes the one notification about the download, where the phone lets the app. */
  tell(notice: DownloadNotice): Promise<void>
  clear(): Promise<void>
}

export interface DownloadNotice {
  text: string
  percent?: number
}

export const installer = createPort<Installer>({
  download: unavailable,
  install: unavailable,
  tell: unavailable,
  clear: unavailable,
})
