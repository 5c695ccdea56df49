import { onBack, usePage } from '@/platform/pages/page'
import { leavePage } from './leavePage'

interface Form {
  isBusy: boolean
  submit(): unknown
  giveUp(): unknown
}

/**
 * Asks a person who goes back whether to save their changes. If they go back once more they leave, and find the changes
 * next time. Nothing is asked while the form is being sent.
 */
export function useSaveQuestion(content: string, isChanged: () => boolean, form: Form) {
  const page = usePage()

  onBack(() => {
    if (form.isBusy || !isChanged()) return false
    ask()
    return true
  })

  async function ask() {
    const isWanted = await page.showModal({
      title: '温馨提示',
      content,
      confirmText: '立即保存',
      cancelText: '放弃修改',
    })
    if (isWanted) return form.submit()
    if (isWanted === false) form.giveUp()
    if (page.isTop()) await leavePage()
  }
}
