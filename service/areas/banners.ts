import { type Area, done } from '../area'

/** The strips of pictures on top of the tabs and pages, by the place that asks for them. */
export const banners: Area = {
  'slide/Slide/index': ({ fields }) =>
    done(
      (titles[Number(fields.cate_id)] ?? []).map((title, place) => ({
        id: Number(fields.cate_id) * 100 + place + 1,
        title,
        image: `/uploads/banner/${title}.png`,
        url: '',
        url_xcx: '',
      })),
    ),
  'slide/SlideClickCount/update': () => done(),
}

const titles: Record<number, string[]> = {
  // Log-in page
  11: ['深夜也有人在听', '首次倾诉，从一句话开始'],
  // Training for listeners, on the me tab and on the consult tab
  16: ['倾听师成长营'],
  19: ['倾听师成长营'],
  // Messages tab
  22: ['说出来，会轻一点'],
}
