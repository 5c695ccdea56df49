import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { readPackages } from './readPackages'

/** A package that a listener has designed, or one entry of its history. */
export const DesignedPackage = shape({
  id: 'id?',
  logo: 'text',
  title: 'text',
  /** Yuan without the service's fee. */
  price: 'value',
  time: 'value',
  type_text: 'text',
  /** 0 waits for its review, 2 was refused. */
  status: 'number',
  /** Its state is not shown. */
  flag: 'flag',
  /** 1 or more: it has been on sale before. */
  first: 'number',
  /** 0: there is nothing to edit. */
  is_define: 'number',
  /** Of an entry in the history. */
  create_time: 'text',
})
export type DesignedPackage = Shaped<typeof DesignedPackage>

/** The words for a version that is in review or was refused. One that is on sale needs none. */
export const reviewState = (status?: number) => (status === 0 ? '审核中' : status === 2 ? '未通过' : undefined)

export const readDesigned = () => readPackages(api.POSTLISTENERSETUPPACKAGELIST(), DesignedPackage)

/** All that have been handed in of one package. */
export const readVersions = (goods_id: string) =>
  readPackages(api.POSTSETUPHISTORICALREVIEWLIST({ goods_id }), DesignedPackage)
