import type { Answer } from '@/common/api/reply'
import { readAs } from '@/common/api/shape'
import { DesignedPackage } from '@/features/prices/designedPackage'
import { readList } from '@/features/prices/usePackagePrices'

/** A success without a list has none. */
export const readPackages = (reply: Answer) => readList(reply, (data) => readAs([DesignedPackage], data))
