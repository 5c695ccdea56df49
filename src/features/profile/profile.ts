import { api } from '@/common/api'
import { holds, isUnset, type Shaped, shape } from '@/common/api/shape'
import { PictureEntry } from '@/common/use/usePictures'

/** What somebody tells of themselves. 1 behind `staus_`: a change waits for its review; behind `_red_point`: there is news. */
export const ProfileInfo = shape({
  /** 1 man, 2 woman. */
  sex: 'number',
  /** As in 1990年05月01日. */
  birthday: 'text?',
  introduction: 'text?',
  /** Where from, and where now. */
  city: 'text?',
  area: 'text?',
  /** What a user wants solved. */
  tag: [{ name: 'text' }],
  familysituation: 'text?',
  position: 'text?',
  education_img: 'text?',
  /** What proves a listener's introduction. */
  proof_img: [PictureEntry],
  /** The pictures at the top of a listener's page. */
  background_img: [{ src: 'text', path: 'text' }],

  staus_headimg: 'number',
  staus_nickname: 'number',
  staus_information: 'number',
  staus_background_img: 'number',
  staus_certificatel: 'number',
  staus_edu_img: 'number',

  bg_img_red_point: 'number',
  label_red_point: 'number',
  certificatel_red_point: 'number',
  city_red_point: 'number',
  area_red_point: 'number',
  familysituation_red_point: 'number',
  education_img_red_point: 'number',
  voice_red_point: 'number',
})
export type ProfileInfo = Shaped<typeof ProfileInfo>

/** Nothing while it could not be read: then nothing of it can be changed either. `needed` is what a form sends back. */
export async function readProfile(...needed: (keyof ProfileInfo)[]) {
  const data = (await api.POSTINFORMATION({}, ProfileInfo))?.data
  return isUnset(data) || holds(data, ...needed) ? data : undefined
}
