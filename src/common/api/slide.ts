import { open, post } from './endpoint'

export const slide = {
  listAdverts: post<{ type: number; client_type: number; app_version: string }>('slide/Slide/getAdvertise'),
  POSTHOMEBANNER: post<{ reg_time: string | number; cate_id: number; type?: number }>('slide/Slide/index'),
  GETSLIDECLICKCOUNT: open<{ slide_id: string | number }>('slide/SlideClickCount/update'),
}
