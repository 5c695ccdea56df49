import { onBack, usePage } from '@/platform/pages/page'
import { leavePage } from './leavePage'

interface Form {
  isBusy: boolean
  submit(): unknown
  giveUp(): unknown
}

/**
 * What a back with unsaved changes asks. Whoever goes back once more leaves, and finds the changes next time. While the
 * form is being sent there is nothing to ask.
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
