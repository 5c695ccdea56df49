import { done, refuse, type Subject } from '../engine/subject'
import { LINE_BREAK, type Section, texts } from './texts'

/** Texts that everybody can read. Their lists travel as JSON texts. */
export const agreements: Subject = {
  paths: {
    'about/Agreement/getContent': ({ fields }) => {
      const agreement = texts[fields.id]
      if (!agreement) return refuse('协议不存在')
      const { title, sections, rows, further } = agreement
      if (Number(fields.id) === DELETION) return done({ text: title, list: JSON.stringify(asArticle(sections[0])) })
      return done({ text: title, list: pack(sections), userlist: pack(rows), listone: pack(further) })
    },
    'about/Agreement/getWalletAgreement': () => {
      const { title, sections } = texts.wallet
      return done({ text: title, list: JSON.stringify(sections[0]) })
    },
  },
}

/** The agreement that the account's deletion shows as one article. */
const DELETION = 35

const asArticle = ({ title, centent }: Section) => ({
  title,
  text: centent
    .map(({ dings, text }) => `${dings && `<p><b>${dings}</b></p>`}<p>${text.replaceAll(LINE_BREAK, '<br>')}</p>`)
    .join(''),
})

const pack = (list: object[]) => (list.length ? JSON.stringify(list) : '')
