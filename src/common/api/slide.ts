import { open, post } from './endpoint'
import type { Since } from './fields'

export const slide = {
  listAdverts: post<{ type: number; client_type: number; app_version: string }>('slide/Slide/getAdvertise'),
  POSTHOMEBANNER: post<Since & { cate_id: number; type?: number }>('slide/Slide/index'),
  GETSLIDECLICKCOUNT: open<{ slide_id: string | number }>('slide/SlideClickCount/update'),
}
