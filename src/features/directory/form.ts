import { api } from '@/common/api'
import { askEarly } from '@/common/api/early'
import type { DirectoryFields } from '@/common/api/user'

/** What a directory is asked for. The service reads every field; some are never written here. */
type DirectoryForm = Omit<DirectoryFields, 'page' | 'reg_time' | 'identity'>

export const startForm = (): DirectoryForm => ({
  label: '全部',
  title: '全部',
  price: '',
  index: 0,
  sex: '',
  age: '',
  familyl: '',
  other: '',
  tag: '',
  service_type: 0,
})

/** For a start that leads to the consult tab. */
export const askForListeners = () => askEarly(api.listTeachers, { ...startForm(), page: 0 })
