import { app } from '@/platform/app'
import { showActions, showLoading, showToast } from '@/platform/messages'
import { album } from './album'
import { previews } from './previewing'

export interface Picture {
  file: File
  /** A local address to show it by, until the app is closed. */
  url: string
}

type Source = 'album' | 'camera'

/** Longer sides and larger files are made smaller before they are sent: most networks at night are weak. */
const LONGEST_SIDE_PX = 2048
const LARGE_FILE_BYTES = 600_000
/** Photos of a new camera take a cheap phone a second each. */
const NOTICEABLE_MS = 300

/**
 * Empty when the person chose none. A picture is passed on as it looks and nothing else: the file may tell where and
 * when it was taken, and by which phone.
 */
export async function choosePictures({
  count = 9,
  from = 'album',
}: {
  count?: number
  /** `either` for what is photographed just for this. */
  from?: Source | 'either'
} = {}): Promise<Picture[]> {
  const source = from === 'either' ? await askForSource() : from
  const files = source ? await askForFiles(count, source) : []
  const drawn = await redrawAll(files.slice(0, count))
  const readable = drawn.filter((file) => file !== undefined)
  if (readable.length < drawn.length) showToast('有图片无法读取，请换一张')
  return readable.map((file) => ({ file, url: URL.createObjectURL(file) }))
}

/** Rejects when it is no picture. */
export async function pictureSize(url: string): Promise<{ width: number; height: number }> {
  const { naturalWidth: width, naturalHeight: height } = await loadPicture(url)
  return { width, height }
}

/** Full screen, to swipe and zoom. Resolves when it is closed. With `canSave` for what is needed outside the app. */
export async function previewPictures(urls: readonly string[], index = 0, { canSave = false } = {}): Promise<void> {
  if (!urls.length) return
  previews.value++
  try {
    const { openPreview } = await import('./picturesPreview')
    await openPreview(urls, index, canSave && lacksMenu() ? offerToSave : undefined)
  } finally {
    previews.value--
  }
}

/** A data address. */
export function toBase64(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}

export const saveToAlbum = album.save

/** Browsers and iPhones offer to save a picture on which a finger rests, Android's apps don't. */
const lacksMenu = () => app.platform === 'android'

/** For a finger that rests on a picture which is needed outside the app, such as a code. */
export async function offerToSave(url: string) {
  if (!lacksMenu() || (await showActions(['保存图片'])) !== 0) return
  showToast((await saveToAlbum(url)) ? '保存成功!' : '保存失败，请稍后重试')
}

/** What Android's apps get to choose from has no camera in it; elsewhere the phone offers both by itself. */
async function askForSource(): Promise<Source | undefined> {
  if (app.platform !== 'android') return 'album'
  const sources = ['camera', 'album'] as const
  return sources[await showActions(['拍照', '从相册选择'])]
}

function askForFiles(count: number, from: Source): Promise<File[]> {
  return new Promise((resolve) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = 'image/*'
    input.multiple = count > 1
    if (from === 'camera') input.capture = 'environment'
    input.onchange = () => finish([...(input.files ?? [])])
    input.oncancel = () => finish([])
    // Some browsers forget an input that is not part of the page.
    input.hidden = true
    document.body.append(input)
    input.click()

    function finish(files: File[]) {
      input.remove()
      resolve(files)
    }
  })
}

/** One after another: a cheap phone has no room for nine large photos at once, and would close the app. */
async function redrawAll(files: File[]) {
  let stopWaiting = () => {}
  const timer = setTimeout(() => {
    stopWaiting = showLoading('图片处理中', { mask: true })
  }, NOTICEABLE_MS)
  const drawn: (File | undefined)[] = []
  for (const file of files) drawn.push(await redraw(file))
  clearTimeout(timer)
  stopWaiting()
  return drawn
}

/** Nothing when it cannot be read. */
async function redraw(file: File): Promise<File | undefined> {
  // It moves, and tells nothing else.
  if (file.type === 'image/gif') return new File([file], 'picture.gif', { type: file.type })
  const type = file.type === 'image/png' && file.size < LARGE_FILE_BYTES ? file.type : 'image/jpeg'
  const url = URL.createObjectURL(file)
  try {
    const picture = await loadPicture(url)
    const scale = Math.min(1, LONGEST_SIDE_PX / Math.max(picture.naturalWidth, picture.naturalHeight))
    const canvas = document.createElement('canvas')
    canvas.width = Math.round(picture.naturalWidth * scale)
    canvas.height = Math.round(picture.naturalHeight * scale)
    const paper = canvas.getContext('2d')
    if (!paper) return
    // See-through parts would turn black.
    if (type === 'image/jpeg') {
      paper.fillStyle = '#fff'
      paper.fillRect(0, 0, canvas.width, canvas.height)
    }
    paper.drawImage(picture, 0, 0, canvas.width, canvas.height)
    const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, type, 0.85))
    if (!blob) return
    return new File([blob], type === 'image/png' ? 'picture.png' : 'picture.jpg', { type })
  } catch {
    return undefined
  } finally {
    URL.revokeObjectURL(url)
  }
}

async function loadPicture(url: string) {
  const picture = new Image()
  picture.src = url
  await picture.decode()
  return picture
}
