import { storage } from '@/platform/storage'

/** Since when the person has an account: the service chooses by it what it recommends. */
export const sinceWhen = () => ({ reg_time: storage.get('user_reg_time') || 0 })
