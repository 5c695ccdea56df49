/*
 * Serves the pages on which listeners open shelves, switch them and set prices. The state behind
 * them is `me.shelves`, where a missing value means never opened, false means opened but switched
 * off, and true means on. Handlers check the whole request before they write, and those that
 * change shelves or prices finish with `markCard`. The lists read fixed packages through `fixedOf`
 * and the listener's own through `designedBy`, and both kinds share the fields of `asEntry`.
 */
import { refundable } from '../deposits'
import { done, forListeners, refuse, signedIn } from '../engine/subject'
import type { Person, World } from '../engine/world'
import { withFee, withoutFee } from '../prices/fee'
import { fixedOf, floorOf, type Goods, isOnSale, markCard, type Shelf } from '../prices/goods'
import { askPrice, newest, statusOf } from '../prices/review'
import { HIGHEST } from '../prices/settings'
import { designedBy, latestOf } from './design'
import { logoOf, ways } from './package'

/**
 * The possible undefined in the type makes callers deal with a code that is not listed here.
 */
const shelves: Record<string, Shelf | undefined> = { THTC: 'voice', WZTC: 'text', SPTC: 'video' }
const NUMEROLOGY = ['婚姻感情', '事业咨询', '财运咨询']

/** Where listeners open packages, switch them on and off, and price those of the service. */
export const settings = {
  'teacher/Package/getPackageStatus': signedIn(({ me }) => {
    if (!me.identity_id) return refuse('只有倾听师可以开通套餐')
    const { voice, text, video, numerology } = me.shelves ?? {}
    // Keeps false, which is a shelf that was opened and then switched off. With voice at false and
    // the rest missing, `package` is true but `package_first` is false; with no shelves at all
    // both are true.
    const opened = [voice, text, video].filter((one) => one !== undefined)
    return done({
      package: !opened.includes(true),
      package_first: !opened.length,
      numerology: !numerology,
      numerology_first: numerology === undefined,
    })
  }),
  'teacher/Setup/getPurposeV2': forListeners(({ me, world }) => {
    // The defaults make a shelf that was never opened look the same as one switched off, since
    // this page asks only what is on.
    const { voice = false, text = false, video = false } = me.shelves ?? {}
    return done({ status: { call: voice, text, video }, refundstatus: hasRefund(world, me, 1) })
  }),
  'teacher/Setup/numerologyPurpose': forListeners(({ me, world }) =>
    done({ status: { call: false, text: isOnSale(me, 'numerology') }, refundstatus: hasRefund(world, me, 2) }),
  ),

  'teacher/Setup/packageOpenStatus': forListeners(({ fields, me }) => {
    // True only for a known code whose shelf was never opened. A shelf that is merely switched off
    // gives false, and so does an unknown code.
    const shelf = shelves[fields.type]
    return done({ status: Boolean(shelf && me.shelves?.[shelf] === undefined) })
  }),
  'teacher/Setup/openPackageTh': open('voice'),
  'teacher/Setup/openPackageWz': open('text'),
  'teacher/Setup/openPackageVideo': open('video'),
  'teacher/Setup/openPackageAll': open('voice', 'text'),
  'teacher/Setup/openNumerologyWz': open('numerology'),

  'teacher/Setup/packageThList': forListeners(({ me, world }) => done(fixedOf(world, me, 'voice').map(asFixed))),
  'teacher/Setup/packageWzList': forListeners(({ me, world }) => done(fixedOf(world, me, 'text').map(asFixed))),
  'teacher/Setup/packageVideoList': forListeners(({ me, world }) => done(fixedOf(world, me, 'video').map(asFixed))),
  'teacher/Setup/setPackageSaveV2': forListeners(({ fields, me, world }) => {
    // Without an `item` the lists and switches are all undefined, which changes no price and no
    // shelf.
    const { packagevoice, packagetext, packagevideo, thlist, wzList, spList } = fields.item ?? {}
    const switches = { voice: packagevoice, text: packagetext, video: packagevideo }
    const changes = [...readPrices(world, me, 'voice', thlist), ...readPrices(world, me, 'text', wzList)]
    changes.push(...readPrices(world, me, 'video', spList))
    // Nothing is written until both checking loops have passed, so one bad price or switch leaves
    // everything as it was.
    for (const [goods, price] of changes) {
      const least = floorOf(goods)
      if (price < least) return refuse(`${goods.name}不能低于${least}元`)
      // Written as a negation so that NaN fails too: a price that is no number is not below
      // `least` and would slip past the line above.
      if (!(price > 0 && price <= HIGHEST)) return refuse(`请填写“${goods.name}”的价格`)
    }
    for (const [shelf, isOn] of Object.entries(switches) as [Goods['way'], unknown][]) {
      if (Number(isOn) && me.shelves?.[shelf] === undefined) return refuse(`请先开通${ways[shelf]}套餐`)
    }

    for (const [shelf, isOn] of Object.entries(switches) as [Goods['way'], unknown][]) {
      // A switch that was not sent leaves its shelf alone. A shelf never opened stays undefined
      // even when 0 is sent for it, because false would make it count as opened and
      // `package_first` would no longer hold.
      if (isOn !== undefined && me.shelves?.[shelf] !== undefined) me.shelves[shelf] = Number(isOn) === 1
    }
    for (const [goods, price] of changes) askPrice(world, goods, price)
    markCard(world, me)
    return done()
  }),

  'teacher/Setup/customPackageOpenStatus': forListeners(({ me }) => done({ open: isOnSale(me, 'theme') ? 1 : 0 })),
  'teacher/Setup/customPackageSave': forListeners(({ fields, me, world }) => {
    const isOn = Number(fields.open) === 1
    // Voice has to be on, not just opened. Switching the themes off needs no such condition.
    if (isOn && !me.shelves?.voice) return refuse('请先开通并开启语音套餐')
    me.shelves = { ...me.shelves, theme: isOn }
    markCard(world, me)
    return done()
  }),
  'teacher/Setup/packageV2List': forListeners(({ me, world }) =>
    done(designedBy(world, me).map((goods) => asDesigned(world, goods))),
  ),

  'teacher/Setup/numerologyWzList': forListeners(({ me, world }) =>
    done(designedBy(world, me, 'numerology').map((goods) => asDesigned(world, goods))),
  ),
  'teacher/Setup/numerologySave': forListeners(({ fields, me, world }) => {
    const isOn = Number(fields.item?.packagetext) === 1
    if (isOn && me.shelves?.numerology === undefined) return refuse('请先开通命理服务')
    // Switching off what was never opened does nothing, so the first opening can still be told
    // apart.
    if (me.shelves?.numerology !== undefined) me.shelves.numerology = isOn
    markCard(world, me)
    return done()
  }),
}

/**
 * Callers pass 1 for the voice, text and video shelves and 2 for numerology.
 */
const hasRefund = (world: World, me: Person, type: 1 | 2) => refundable(world, me).some((one) => one.type === type)

/** No money moves: the deposits have been paid before. */
function open(...wanted: Shelf[]) {
  // One handler for each set of shelves, with `wanted` fixed when the path is declared. Opening
  // again is harmless to the request and switches the shelves back on.
  return forListeners(({ me, world }) => {
    me.shelves ??= {}
    for (const shelf of wanted) me.shelves[shelf] = true
    // `??=` respects an earlier choice: themes come on with the first opening of voice, but stay
    // off if the listener has switched them off.
    if (wanted.includes('voice')) me.shelves.theme ??= true
    // Added only while the listener has none, because writing them again would put the starting
    // terms over the present ones.
    if (wanted.includes('numerology') && !designedBy(world, me, 'numerology').length) addNumerology(world, me)
    markCard(world, me)
    return done()
  })
}

function addNumerology({ goods }: World, { id: uid }: Person) {
  const own = withoutFee(99)
  for (const [at, name] of NUMEROLOGY.entries()) {
    // The ids follow from the listener's: 27 gets 2730, 2731 and 2732. A fourth name would take
    // 2733 without a clash.
    const id = uid * 100 + 30 + at
    // `price` is worked out from `own` again rather than set to 99, so the two agree by the same
    // fee rule.
    const terms = { own, price: withFee(own), minutes: 60, days: 30, least: 1 }
    goods[id] = { id, uid, way: 'text', name, ...terms, shelf: 'numerology' }
  }
}

/** The prices that came with their numbers, of those packages alone that are the listener's. */
function readPrices(world: World, me: Person, way: Goods['way'], list: unknown): [Goods, number][] {
  // Anything but an array counts as empty. Going from the listener's goods to the entries, and not
  // the other way round, drops the ids of others. If an id comes twice the first entry counts, and
  // a missing price becomes NaN, which the caller refuses.
  const sent: { id?: unknown; price?: unknown }[] = Array.isArray(list) ? list : []
  return fixedOf(world, me, way).flatMap((goods) => {
    const entry = sent.find((one) => Number(one?.id) === goods.id)
    return entry ? [[goods, Number(entry.price)]] : []
  })
}

const asFixed = (goods: Goods) => ({
  ...asEntry(goods, newest(goods)),
  title: goods.name,
  status: statusOf(goods),
  is_define: 0,
})

/** As its listener has handed it in last. */
function asDesigned(world: World, goods: Goods) {
  const design = latestOf(world, goods)
  // An accepted design is set aside, since the goods already carry its terms. With no design the
  // result is the same: status 1 and the goods' own values. One that waits or was refused shows
  // its material instead.
  const { material, status = 1 } = design?.status === 1 ? {} : (design ?? {})
  return {
    ...asEntry(goods, material?.price ?? goods.own),
    title: material?.title ?? goods.name,
    logo: material?.logo ?? logoOf(goods),
    time: material?.time ?? goods.minutes,
    status,
    is_define: 1,
    flag: 0,
    /** It is on sale as it was before. */
    first: status !== 1 && !goods.isClosed ? 1 : 0,
  }
}

/**
 * `price` must be the one before the fee, because `tax_price` adds the fee here. Passing
 * `goods.price` would count it twice.
 */
const asEntry = (goods: Goods, price: number) => ({
  id: goods.id,
  price,
  tax_price: withFee(price),
  time: goods.minutes,
  type_text: ways[goods.way],
})
