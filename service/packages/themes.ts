/*
 * Holds a fixed table of theme packages, puts them on sale when the world is cast and later
 * recognises them by id. `stockThemes` writes to `world.goods` and opens the shelves of each
 * seller.
 */
import type { World } from '../engine/world'
import { withFee, withoutFee } from '../prices/fee'
import { type Goods, markCard, openShelves } from '../prices/goods'

/** Packages around one theme: the consult tab shows them in a strip. */
const themes: (Pick<Goods, 'id' | 'uid' | 'way' | 'name' | 'price' | 'minutes'> & { info: string })[] = [
  {
    id: 301,
    uid: 2028,
    way: 'voice',
    name: '走出失恋·七次陪伴',
    price: 299,
    minutes: 210,
    info: '从整夜睡不着，到能好好吃一顿饭。七次通话，陪你把这段关系一点点放下。',
  },
  {
    id: 302,
    uid: 2009,
    way: 'voice',
    name: '睡个好觉·失眠调理',
    price: 199,
    minutes: 150,
    info: '睡前半小时，跟着老师的声音慢下来。五次通话，找回自己的睡眠节奏。',
  },
  {
    id: 303,
    uid: 2001,
    way: 'video',
    name: '婚姻修复·夫妻沟通课',
    price: 599,
    minutes: 300,
    info: '两个人一起，或者先从你开始。面对面练习怎样说出心里那句真正想说的话。',
  },
  {
    id: 304,
    uid: 30,
    way: 'voice',
    name: '和自己和解·原生家庭',
    price: 459,
    minutes: 240,
    info: '小时候没有人接住的情绪，现在我们一起接住它。',
  },
  {
    id: 305,
    uid: 2016,
    way: 'text',
    name: '职场减压·五次文字倾诉',
    price: 99,
    minutes: 90,
    info: '不方便打电话也没关系，把今天的委屈打成字发给我。',
  },
  {
    id: 306,
    uid: 27,
    way: 'video',
    name: '一起等天亮·深夜陪伴',
    price: 129,
    minutes: 90,
    info: '凌晨睡不着的时候，有一张熟悉的脸在。不用说什么，我们把灯留着，等天慢慢亮起来。',
  },
]

/**
 * The sellers must be in `world.people` already, as their shelves are opened here.
 */
export function stockThemes(world: World) {
  for (const { price, ...theme } of themes) {
    // The table states what buyers pay. The listener's share is derived first and the price worked
    // out from it again, so both follow the fee rule.
    const own = withoutFee(price)
    world.goods[theme.id] = { ...theme, own, price: withFee(own), days: 90, least: 1, shelf: 'theme' }
    const seller = world.people[theme.uid]
    openShelves(seller)
    markCard(world, seller)
  }
}

/**
 * Goes by the table and not by `shelf`, so only the packages above count.
 */
export const isTheme = ({ id }: Goods) => themes.some((theme) => theme.id === id)
