/*
 * Takes in reports about other people, lets their authors follow, amend or withdraw them, and
 * delivers the verdict. A new report is checked by readReport, stored by add and handed in for
 * review; the verdict comes back through the review handler, which closes the report and notifies
 * its author. Reports stay in world.reports even when withdrawn. Whoever was reported is handled
 * by the id that the author sent, so that an anonymous person is not revealed by the answers.
 */
import { pageOf } from '../engine/lists'
import { type Call, done, refuse, type Subject, signedIn } from '../engine/subject'
import { DAY_S, nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import { notify } from '../notices/notice'
import { numberOf } from '../people/person'
import { hasBlocked } from '../relations'
import { findPerson, isUnknown } from '../relations/unknown'
import { dropReview, handIn } from '../reviews'
import { countWithdrawals, type Report, readReport, reportsOf, toRecord } from './report'
import { issues, questions } from './texts'

/** Whoever is treated badly tells the service, and learns what came of it. */
export const reports: Subject = {
  paths: {
    'user/Report/getConfig': signedIn(() => done({ issue_list: issues, reports_list: questions })),
    'user/Report/getReportedUserData': signedIn(({ fields, me, world }) => {
      const person = findPerson(world, fields.reported_uid)
      if (!person) return refuse('举报对象不存在')
      const { nickname, headimg } = person
      // findPerson resolves an anonymous id to the real person, so the mask has to be chosen by
      // the id that was sent.
      const user = isUnknown(world, fields.reported_uid)
        ? { nickname: '匿名用户', headimg: '', number: '' }
        : { nickname, headimg, number: numberOf(person) }
      // Compares the sent id as well, since the blacklist keeps ids as they were shown. Looking up
      // the real id here would tell who is behind an anonymous one.
      return done({ user, is_black: hasBlocked(me, { id: Number(fields.reported_uid) }) ? 1 : 0 })
    }),
    'user/Report/create': signedIn((call) => {
      const report = readReport(call)
      // readReport returns a text when something is wrong and an object when the report can be
      // kept.
      if (typeof report === 'string') return refuse(report)
      const order_id = file(call.world, call.me, report)
      return done({ order_id }, '提交成功')
    }),
    'user/Report/update': inReport((call) => {
      if (!isOpen(call.report)) return refuse('该举报已处理，不能补充材料')
      const changes = readReport(call)
      if (typeof changes === 'string') return refuse(changes)
      // readReport returns just the fields an author may fill in, so the order_id, author,
      // creation time and review state survive the merge. It returns the full set of them, so a
      // field left out of the request is reset rather than kept.
      Object.assign(call.report, changes)
      return done({}, '补充成功')
    }),
    'user/Report/withdraw': inReport(({ me, report, world }) => {
      if (!isOpen(report)) return refuse('该举报已处理，不能撤回')
      // The count is of withdrawals still left today: it starts at 3, and after the third it is 0
      // and the next one is refused.
      if (countWithdrawals(world, me) <= 0) return refuse('今日撤回次数已用完')
      // The status hides the report from the lists, while the time in withdrawn uses up one of
      // today's withdrawals.
      Object.assign(report, { status: 1, withdrawn: nowInSeconds() })
      dropReview(world, 'report', report.order_id)
      return done({}, '撤回成功')
    }),
    'user/Report/getMyReport': signedIn(({ me, world }) => {
      // reportsOf leaves out withdrawn reports and those older than 30 days, so the counts match
      // what the lists show.
      const pending = reportsOf(world, me, 1)
      const approved = reportsOf(world, me, 2)
      return done({
        review_status_pending: pending.length,
        review_status_approved: approved.length,
        review_status_pending_unread: pending.filter(isUnseen).length,
        review_status_approved_unread: approved.filter(isUnseen).length,
      })
    }),
    'user/Report/getPageList': signedIn(({ fields, me, world }) =>
      done(pageOf(reportsOf(world, me, Number(fields.review_status)), fields, (report) => toRecord(world, report))),
    ),
    'user/Report/getDetails': inReport(({ me, report, world }) => {
      // Opening the details is what lowers the unread count.
      report.is_seen = true
      return done({ data: toRecord(world, report), retracted_count: countWithdrawals(world, me) })
    }),
  },
  tables: () => ({ reports: [] }),
  cast(world) {
    const reviewed = (days: number) =>
      ({ review_status: 2, reviewed: nowInSeconds() - days * DAY_S, is_seen: true }) as const
    // Goes through add and not file, because this report already has its answer and must not wait
    // for a review. It was created 12 days ago and answered a day later.
    add(world, world.people[15], {
      reported_uid: 1007,
      scene_id: 1,
      issue_type_id: 3,
      description: '一直让我加微信，说站外更便宜',
      contact: '13800000015',
      contact_type: 3,
      created: nowInSeconds() - 12 * DAY_S,
      platform_reply: '经核实，对方多次引导站外交易，已限制其发言7天。谢谢你告诉我们。',
      ...reviewed(11),
    })
  },
  reviews: {
    // The result is not read: whatever the verdict, the report becomes reviewed. Setting is_seen
    // to false makes it count as unread until its author opens it.
    report(reach, { id, msg }) {
      const report = reach.world.reports.find(({ order_id }) => order_id === String(id))
      // A verdict for an unknown id is dropped without a notice.
      if (!report) return
      const news = { review_status: 2, reviewed: nowInSeconds(), platform_reply: msg, is_seen: false } as const
      Object.assign(report, news)
      const url = `module_my/reportingCenter/myReportDetails?order_id=${report.order_id}`
      notify(reach, report.by, {
        kind: 'system',
        title: '举报处理结果',
        text: msg || '你的举报已处理完成。',
        jump_param: { jpush_type: 0, url },
      })
    },
  },
}

function file(world: World, me: Person, report: Partial<Report>) {
  const { order_id } = add(world, me, report)
  handIn(world, 'report', order_id)
  return order_id
}

/**
 * Fills in defaults, which the given fields override because they are spread last. Numbers follow
 * the length of the list, 20270001 first and 20270002 next, so removing a report from the array
 * would let a number be given twice.
 */
function add({ reports }: World, me: Person, given: Partial<Report>): Report {
  const report: Report = {
    order_id: String(20_270_001 + reports.length),
    by: me.id,
    reported_uid: 0,
    scene_id: 1,
    content_id: '',
    issue_type_id: 1,
    description: '',
    contact_type: 1,
    contact: '',
    chat_ids: '',
    images: '',
    is_anonymous: 0,
    review_status: 1,
    status: 0,
    platform_reply: '',
    is_seen: true,
    created: nowInSeconds(),
    ...given,
  }
  reports.push(report)
  return report
}

/**
 * Open means neither reviewed nor withdrawn; amending and withdrawing both depend on it.
 */
const isOpen = ({ review_status, status }: Report) => review_status === 1 && !status
const isUnseen = ({ is_seen }: Report) => !is_seen

/** For what belongs to one report: only its author gets in. */
function inReport(handler: (call: Call & { me: Person; report: Report }) => ReturnType<typeof refuse>) {
  return signedIn((call) => {
    // Somebody else's report gets the same refusal as one that does not exist, so order numbers
    // cannot be probed.
    const report = call.world.reports.find(
      ({ order_id, by }) => order_id === String(call.fields.order_id) && by === call.me.id,
    )
    return report ? handler({ ...call, report }) : refuse('举报不存在')
  })
}
