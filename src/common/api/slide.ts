import { open, post } from './endpoint'

export const slide = {
  listAdverts: post<{ type: number; client_type: number; app_version: string }>('slide/Slide/getAdvertise'),
  POSTHOMEBANNER: post('slide/Slide/index'),
  GETSLIDECLICKCOUNT: open('slide/SlideClickCount/update'),
}
