import { open, post } from './endpoint'

export const slide = {
  POSTHOMEBANNER: post('slide/Slide/index'),
  GETSLIDECLICKCOUNT: open('slide/SlideClickCount/update'),
}
