/*
 * Answers the requests with which listeners write, change, delete and look back on their own
 * packages. Paths that name a package or a design pass a guard first, which looks up the id and
 * lets only an undeleted package of the same listener through. Every submission ends in
 * submitDesign, which overwrites the design still waiting or adds a new one; versions already
 * decided stay as they were.
 */
import { concerning, done, forListeners, refuse } from '../engine/subject'
import { writeTime } from '../engine/time'
import type { Person, World } from '../engine/world'
import { topics } from '../listeners/topics'
import type { Goods } from '../prices/goods'
import { type Design, deletePackage, latestOf, type Material, submitDesign } from './design'
import { categoryOf, logoOf, ways } from './package'

const COVERS = ['清晨', '湖边', '山谷', '晚霞', '草地', '海边'].map((name) => `/uploads/cover/${name}.png`)

const GONE = '该套餐已删除'
const ofPackage = concerning((call) => findOwn(call, call.fields.id), GONE)
/**
 * Goes from the design to its package, so the versions of a deleted package are gone along with
 * it.
 */
const ofDesign = concerning((call) => {
  const design = call.world.designs.find(({ id }) => id === Number(call.fields.id))
  return design && findOwn(call, design.goods_id) ? design : undefined
}, GONE)

/** Where listeners write packages of their own, and read what became of each version. */
export const editor = {
  'teacher/Setup/imgList': forListeners(() => done(COVERS.map((url) => ({ url })))),
  'teacher/Sort/packageCateList': forListeners(() => done(topics.map(({ id, name }) => ({ id, title: name })))),

  'teacher/Setup/perfectPackageV2UpdateFind': ofPackage(({ world }, goods) =>
    done([asForm(latestOf(world, goods)?.material ?? materialOf(world, goods))]),
  ),
  'teacher/Goods/setPperfectPackageAddV2': forListeners(({ fields, me, world }) =>
    answer(submitDesign(world, me, undefined, fields)),
  ),
  'teacher/Setup/updatePerfectPackage': ofPackage(({ fields, me, world }, goods) =>
    answer(submitDesign(world, me, goods, readRecord(fields.data))),
  ),
  'teacher/Setup/pnDel': ofPackage(({ world }, goods) => {
    deletePackage(world, goods)
    return done({}, '删除成功')
  }),

  'teacher/Setup/historicalReviewList': forListeners(({ fields, me, world }) =>
    done(
      world.designs
        .filter(({ goods_id, uid }) => goods_id === Number(fields.goods_id) && uid === me.id)
        .reverse()
        .map(asEntry),
    ),
  ),
  'teacher/Setup/historicalReviewDetail': ofDesign((_, { id, goods_id, status, reason, material }) =>
    done({ ...asForm(material), id, goods_id, status, wtgreason: reason }),
  ),
  'teacher/Setup/historicalReviewEdit': ofDesign(({ fields, me, world }, { goods_id }) =>
    answer(submitDesign(world, me, world.goods[goods_id], readRecord(fields.data))),
  ),
}

function findOwn({ me, world }: { me: Person; world: World }, id: unknown) {
  // An id that is not a number becomes NaN, which finds nothing. The wider type makes the compiler
  // ask for the checks below.
  const goods: Goods | undefined = world.goods[Number(id)]
  // Goods on other shelves cannot be edited here, even by their owner.
  const isWritten = goods?.shelf === 'theme' || goods?.shelf === 'numerology'
  return goods?.uid === me.id && isWritten && !goods.isDeleted ? goods : undefined
}

/**
 * submitDesign reports success with an empty string, and any other text is the reason shown to the
 * listener.
 */
const answer = (fault: string) => (fault ? refuse(fault) : done({}, '提交成功'))

/**
 * Changes arrive as JSON text inside one field. Text that cannot be parsed gives an empty record,
 * which submitDesign then refuses for its missing title.
 */
function readRecord(text: unknown): Record<string, unknown> {
  try {
    // Object turns null into an empty object, so reading a member of the result cannot throw.
    return Object(JSON.parse(String(text)))
  } catch {
    return {}
  }
}

/**
 * Stands in for a package that has no design yet. The price is the listener's own, without the
 * fee, because submitDesign adds the fee again on acceptance.
 */
const materialOf = (world: World, goods: Goods): Material => ({
  ...{ logo: logoOf(goods), title: goods.name, info: goods.info ?? '', time: goods.minutes, num: goods.least },
  ...{ price: goods.own, sort_id: categoryOf(world, goods).id, type: goods.way === 'video' ? 10 : 4 },
})

/**
 * A sort_id of 0 means no category and is sent as an empty string, together with an empty s_title.
 */
const asForm = ({ logo, title, info, time, num, price, sort_id, type }: Material) => ({
  ...{ g_logo: logo, g_title: title, g_info: info, g_time: time, g_num: num, g_price: price, type },
  sort_id: sort_id || '',
  s_title: topics.find(({ id }) => id === sort_id)?.name ?? '',
})

const asEntry = ({ id, created_at, status, material }: Design) => ({
  ...{ id, status, is_define: 1, create_time: writeTime(created_at) },
  ...{ logo: material.logo, title: material.title, price: material.price, time: material.time },
  type_text: ways[material.type === 10 ? 'video' : 'voice'],
})
