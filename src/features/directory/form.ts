import { api } from '@/common/api'
import { askEarly } from '@/common/api/early'

/** What a directory is asked for. The service reads every field; some are never written here. */
interface DirectoryForm {
  label: string
  title: string
  price: string
  index: number
  sex: string
  age: string
  familyl: string
  other: string
  /** Ids of fields, joined by commas. 1 comes from the quick way to a topic. */
  tag: string | 1
  service_type: number
  confide?: string
}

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
