import { api } from '@/common/api'
import { leavePage } from '@/common/use/leavePage'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import type { PictureEntry } from '@/common/use/usePictures'
import { showToast } from '@/platform/messages'
import { readDate, useDateParts, writeDate, yearsSince } from './certificateDate'
import { KeptPictures, KeptTitles, useTitles } from './useTitles'

const LEAVE_MS = 1500
const Kept = { skill_title: KeptTitles, certificatel: KeptPictures, certificate_time: 'text' } as const

/** A listener's titles and papers, and since when they have them. */
export function useCertificates() {
  const leaveLater = useLeaveLater()
  const { fields, fill, read, editor } = useTitles()
  /** As the service has it. */
  let kept = { titles: [] as string[], copies: [] as string[], sources: [] as string[] }

  const form = useForm({
    fields: { ...fields, date: readDate() },
    draft: 'certificates',
    subject: '头衔证书',
    tellsUploads: true,
    async read() {
      const reply = await api.POSTINFORMATION({}, Kept)
      if (!reply?.data?.skill_title) return
      const { skill_title: titles, certificatel: pictures, certificate_time } = reply.data
      const values = fill({ titles, pictures })
      kept = { ...values, titles: titles.map(({ title }) => title) }
      return { ...values, date: readDate(certificate_time) }
    },
    checks: ({ date, chosen, sources, copies }) => [
      [writeDate(date), 'date', '从业时长未填写！'],
      [chosen.length, 'chosen', MISSING],
      [sources.length, 'sources', MISSING],
      [copies.length, 'copies', MISSING],
    ],
    send({ date }) {
      const { skill: skill_title, certificate, certificate_source } = read()
      return api.POSTUPDATESKILLTITLE({
        skill_title,
        certificate: certificate.map(markNew),
        certificate_source: certificate_source.map(markNew),
        flag: needsReview() ? 1 : 0,
        certificate_time: writeDate(date),
        work: yearsSince(date),
      })
    },
    async onTaken() {
      showToast('保存成功,等待审核')
      await leaveLater(leavePage, LEAVE_MS)
    },
  })

  const isNew = (path = '') => !kept.copies.includes(path) && !kept.sources.includes(path)
  const markNew = (entry: PictureEntry) => (isNew(entry.path || entry.url) ? { ...entry, is_upload: true } : entry)

  /** Other titles or new pictures must be reviewed; removed pictures only if both lists have lost some. */
  function needsReview() {
    const [chosen, copies, sources] = [fields.chosen.value, fields.copies.value, fields.sources.value]
    return (
      chosen.join('\n') !== kept.titles.join('\n') ||
      [...copies, ...sources].some(isNew) ||
      (copies.length !== kept.copies.length && sources.length !== kept.sources.length)
    )
  }

  return { form, editor, dates: useDateParts(form.fields) }
}

const MISSING = '请选择技能和上传证书'
