import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { index, readHandbook } from './handbook'
import { LINE_BREAK, type Section, texts } from './texts'

/** Texts that everybody can read. Their lists travel as JSON texts. */
export const agreements: Subject = {
  paths: {
    'about/Agreement/getContent': ({ fields }) => {
      const entry = readHandbook(Number(fields.id))
      if (entry) return done(entry)
      const agreement = texts[fields.id]
      if (!agreement) return refuse('协议不存在')
      const { title, sections, rows, further } = agreement
      if (Number(fields.id) === DELETION) return done({ text: title, list: JSON.stringify(asArticle(sections[0])) })
      return done({ text: title, list: pack(sections), userlist: pack(rows), listone: pack(further) })
    },
    'about/Agreement/getList': () =>
      done(
        Object.entries(texts)
          .filter(([id]) => Number(id))
          .map(([id, { title }]) => ({ id: Number(id), text: title })),
      ),
    'about/Agreement/getManualList': signedIn(() => done([{ list: JSON.stringify(index()) }])),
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
