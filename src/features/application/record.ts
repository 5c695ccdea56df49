import type { HandedOver } from '@/common/applicationSteps'
import { toEntries } from '@/common/use/usePictures'
import { storage } from '@/platform/storage'
import type { Kind } from './status'

export interface Applicant {
  name: string
  number: string
  phone: string
}

export interface Profile {
  headimg: string[]
  /** Marital status. */
  city: string
  education: string
  education_img: string[]
  app_comment_img: string[]
  introduction: string
  proof_img: string[]
}

/** All that somebody tells of themselves, as the service takes it: the last step with what the earlier ones have left. */
export function writeRecord(id: string, identity: Kind, { name, number, phone }: Applicant, profile: Profile) {
  const titles = storage.get('appay_b_info')
  const papers = storage.get('appay_c_info') as HandedOver['appay_c_info']
  const { sex, birthday, idcard_name, idcard_number, province, address, ...photos } = papers
  return {
    id,
    phone,
    voice: '',
    number,
    professional: '',
    name,
    identity,
    sex,
    birthday,
    ...photos,
    idcard_name,
    idcard_number,
    province,
    address,
    city: profile.city,
    education: profile.education,
    headimg: profile.headimg[0],
    introduction: profile.introduction,
    education_img: profile.education_img[0] ?? '',
    app_comment_img: profile.app_comment_img[0] ?? '',
    proof_img: toEntries(profile.proof_img),
    ...(titles && { certificate: titles.certificate, certificate_source: titles.certificate_source }),
  }
}
