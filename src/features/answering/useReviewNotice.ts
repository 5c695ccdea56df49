import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'

/** Tells an author that the service looks at their words first. Over another page no message opens: there it is a toast. */
export function useReviewNotice(done: '发布成功' | '评论成功') {
  const page = usePage()
  const content = `${done}，我们会在24小时内完成审核`
  return async () => {
    if (page.isTop()) await page.showModal({ title: '温馨提示', content, confirmText: '我知道了', showCancel: false })
    else showToast(content)
  }
}
