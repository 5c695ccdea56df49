/*
 * Joins the listeners' settings and editor paths with the store's own: browsing by category,
 * searching, opening a package, collecting it and recommending others. Packages are read through
 * `packagesIn` or `findPackage`, so a package that is not for sale neither shows nor opens.
 * `asCard`, `asItem` and `asHit` then shape the answer. Opening a package writes to
 * `world.packageViews`, and collecting writes to the person's own `packages`.
 */
import { cut, enlist, pageOf } from '../engine/lists'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import type { World } from '../engine/world'
import { topics } from '../listeners/topics'
import { decideDesign } from './design'
import { editor } from './editor'
import { asCard, asItem, categoryOf, findPackage, packagesIn, sellerOf } from './package'
import { settings } from './settings'
import { isTheme, stockThemes } from './themes'

/**
 * An upper bound: with fewer other packages for sale the list is shorter.
 */
const RECOMMENDED = 4

/** The store of what listeners sell in several units. */
export const packages: Subject = {
  paths: {
    ...settings,
    ...editor,
    'teacher/Package/getThemePackageListV2': ({ world }) =>
      done(
        packagesIn(world)
          .filter(isTheme)
          .map((goods) => asCard(world, goods)),
      ),
    'teacher/Goods/setthemePackageView': () => done(),

    'teacher/Sort/cateList': ({ world }) =>
      done([{ id: 0, title: '全部' }, ...categoriesIn(world).map(({ id, name }) => ({ id, title: name }))]),
    'teacher/Goods/getPackageAllListV2': ({ world }) =>
      done(
        categoriesIn(world).map(({ id, name }) => ({
          cateName: name,
          goodsList: inCategory(world, id)
            .slice(0, 3)
            .map((goods) => asCard(world, goods)),
        })),
      ),
    'teacher/Goods/packageListV2': ({ fields, world }) =>
      done({ list: cut(inCategory(world, Number(fields.cate_id)), fields).map((goods) => asCard(world, goods)) }),

    'teacher/Package/hotSearch': () => done(['失恋', '失眠', '原生家庭', '职场'].map((searchname) => ({ searchname }))),
    'teacher/Package/searchListV2': ({ fields, world }) => {
      // A key of blanks alone trims down to nothing, which each text includes, so such a search
      // finds every package for sale.
      const word = String(fields.searchKey ?? '').trim()
      const found = packagesIn(world).filter((goods) => {
        const { nickname, listener } = sellerOf(world, goods)
        return [goods.name, nickname, ...listener.subjects].some((text) => text.includes(word))
      })
      return done(pageOf(found, fields, (goods) => asHit(world, goods)))
    },

    'teacher/Package/packageDetails': ({ fields, me, world }) => {
      // The lookup comes before the count, so a refused request adds no view. Counting before
      // `asItem` lets the answer include this very view: package 301 starts from 657 and shows 658
      // to its first visitor.
      const goods = findPackage(world, fields.id)
      if (!goods) return refuse('该套餐已下架')
      world.packageViews[goods.id] = (world.packageViews[goods.id] ?? 0) + 1
      return done({
        item: asItem(world, goods),
        typename: sellerOf(world, goods).listener.subjects.map((title) => ({ title })),
        goodcol: me?.packages?.includes(goods.id) ? 1 : 0,
        is_support_order: { isSupportOrder: true },
        isSupportChat: { isVerify: true },
      })
    },
    'teacher/Package/scsztype': signedIn(({ fields, me, world }) => {
      const id = Number(fields.goodid)
      if (!findPackage(world, id)) return refuse('该套餐已下架')
      // The flag is true for `type` 1 alone. The count below is taken afterwards, over all people,
      // so it already reflects this change.
      me.packages = enlist(me.packages, id, Number(fields.type) === 1)
      return done({ count: Object.values(world.people).filter((one) => one.packages?.includes(id)).length })
    }),
    'teacher/Package/reclist': ({ fields, world }) => {
      // `filter` makes a new array, so the sort below disturbs nothing shared. `isNear` gives 1 or
      // 0, which puts the same category first; the sort is stable, so each group keeps the order
      // of `packagesIn`, and other categories fill the places left.
      const others = packagesIn(world).filter(({ id }) => id !== Number(fields.goodid))
      const isNear = (goods: (typeof others)[number]) => Number(categoryOf(world, goods).id === Number(fields.sort_id))
      return done(
        others
          .sort((a, b) => isNear(b) - isNear(a))
          .slice(0, RECOMMENDED)
          .map((goods) => asItem(world, goods)),
      )
    },
  },
  tables: () => ({ packageViews: {}, designs: [] }),
  cast: stockThemes,
  reviews: { package: decideDesign },
}

const inCategory = (world: World, id: number) => packagesIn(world).filter((goods) => categoryOf(world, goods).id === id)

const categoriesIn = (world: World) => {
  // Going through `topics` keeps their order and names each category once. Topics without a
  // package for sale drop out, so no category is listed with an empty `goodsList`.
  const used = new Set(packagesIn(world).map((goods) => categoryOf(world, goods).id))
  return topics.filter(({ id }) => used.has(id))
}

function asHit(world: World, goods: ReturnType<typeof packagesIn>[number]) {
  const { id, logo, title, price } = asCard(world, goods)
  const { headimg, nickname, listener } = sellerOf(world, goods)
  const sortname = categoryOf(world, goods).name
  return { id, logo, title, headimg, nickname, position: listener.titles[0], sortname, price }
}
