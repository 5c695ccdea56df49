import { storage } from '@/platform/storage'

/** Since when the person has been here, for whatever the service chooses by that. */
export const sinceWhen = () => ({ reg_time: storage.get('user_reg_time') || 0 })
