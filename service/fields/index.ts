/*
 * Lets signed-in people choose the fields they know best and propose fields of their own. The
 * rules for a choice and the stored data are in field.ts; the paths here check input, call it and
 * turn an undefined result into a refusal. A proposed field starts with status 0 and is handed in
 * for review, and the review handler at the end sets its status and tells the person. A review
 * names the person and not the field, which shapes both deletion and the handler.
 */
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { notify } from '../notices/notice'
import { dropReview, handIn } from '../reviews'
import { addOwnField, chooseFields, chosenFields, fieldsFor, readChoice } from './field'

/**
 * Counted with length, in UTF-16 units, so most emoji take two of the six.
 */
const LONGEST_NAME = 6

/** What listeners know best, in two levels. They can add fields of their own, which are reviewed. */
export const fields: Subject = {
  paths: {
    'user/UserApplys/teacherApplysTag': signedIn(({ me }) => done(fieldsFor(me))),
    'teacher/TeacherTag/getTeacherTag': signedIn(({ me }) => done(chosenFields(me))),
    'teacher/TeacherTag/addTag': signedIn(({ fields, me }) => {
      // Undefined for a list that is empty, too long, holds a field twice or names an own field
      // that isn't accepted. Nothing is stored in that case.
      const choices = readChoice(me, fields.tags)
      if (!choices) return refuse('擅长领域有误，请重新选择')
      chooseFields(me, choices)
      return done({}, '保存成功')
    }),
    'teacher/TeacherTag/addCustomTag': signedIn(({ fields, me, world }) => {
      const name = String(fields.tag_name ?? '')
      if (!name || name.length > LONGEST_NAME) return refuse('领域名称为1~6个字')
      // Compares with the shared top fields and the person's own ones, whatever their status, so a
      // refused name can't be proposed again until it is deleted.
      if (fieldsFor(me).some((field) => field.name === name)) return refuse('该领域已存在')
      const { id } = addOwnField(world, me, name, 0)
      handIn(world, 'field', me.id)
      return done(fieldsFor(me).find((field) => field.id === id))
    }),
    'teacher/TeacherTag/delCustomTag': signedIn(({ fields, me, world }) => {
      const own = me.ownFields ?? []
      const left = own.filter(({ id }) => id !== Number(fields.tag_id))
      if (left.length === own.length) return refuse('该领域不存在')
      me.ownFields = left
      dropReview(world, 'field', me.id)
      // dropReview gets no field id, so the waiting review is dropped for the person as a whole,
      // and each field still at status 0 is handed in again.
      for (const { status } of left) if (!status) handIn(world, 'field', me.id)
      return done()
    }),
  },
  reviews: {
    // The one that has waited longest.
    field(reach, { id, result, msg }) {
      const person = reach.world.people[Number(id)]
      // New fields are appended, so the first one with status 0 is the oldest.
      const field = person.ownFields?.find(({ status }) => !status)
      if (!field || !result) return
      // Changes the stored record itself. readChoice accepts an own field only at status 1, so
      // from here on it can be chosen, or stays barred at 2.
      field.status = result
      const text = result === 1 ? `“${field.name}”已通过审核，可以选择了。` : `“${field.name}”未通过审核：${msg}`
      const user_content = { jpush_type: 0, url: 'module_my/field' }
      notify(reach, person.id, { kind: 'system', title: '擅长领域审核', text, user_content })
    },
  },
}
