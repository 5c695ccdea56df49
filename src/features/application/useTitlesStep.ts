import { useForm } from '@/common/use/useForm'
import { KeptPictures, KeptTitles, useTitles } from '@/features/titles/useTitles'
import { usePage } from '@/platform/pages/page'
import { readApplication, readKind } from './status'
import { INCOMPLETE, stepDrafts, useHandOver } from './steps'

/** A counsellor's titles and papers. Nothing is sent here but the pictures. */
export function useTitlesStep() {
  const page = usePage<'pages/module_my/appay_b'>()
  const type = readKind(page.query.type)
  const handOver = useHandOver('appay_b_info')
  const { fields, fill, read, editor } = useTitles()

  const form = useForm({
    fields,
    draft: stepDrafts.titles,
    isStep: true,
    tellsUploads: true,
    async read() {
      const application = await readApplication({ skill_title: KeptTitles, certificate: KeptPictures })
      if (!application?.sent) return application && {}
      const { skill_title: titles, certificate: pictures } = application.sent
      return fill({ titles, pictures })
    },
    checks: ({ chosen, sources, copies }) => [
      [chosen.length, 'chosen', INCOMPLETE],
      [sources.length, 'sources', INCOMPLETE],
      [copies.length, 'copies', INCOMPLETE],
    ],
    async send() {
      handOver(read())
      return { code: 1, msg: '', data: {} }
    },
    onTaken: () => page.push('pages/module_my/appay_c', { type }),
  })

  return { form, editor }
}
