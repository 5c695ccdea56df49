import { cut } from '../engine/lists'
import { done, refuse, type Subject } from '../engine/subject'
import type { World } from '../engine/world'
import { listenersOf } from '../listeners/listener'
import { stores as all } from '../listeners/stores'
import { managedStore } from '../wallet/store'
import { joining } from './joining'

const MOST_CORE_MEMBERS = 4

/** Places in towns where listeners work. */
export const stores: Subject = {
  paths: {
    'shop/Shop/getPageList': ({ fields }) => done({ list: cut(all, fields), count: all.length }),
    'shop/Shop/detail': ({ fields, world }) => {
      const shop = all.find(({ id }) => id === Number(fields.id))
      return shop ? done({ shop, members_list: { list: coreMembers(world, shop.id) } }) : refuse('门店不存在')
    },
    'shop/Shop/getSettledPage': () => done(joining),
  },
}

const coreMembers = (world: World, store: number) =>
  listenersOf(world)
    .filter(({ listener }) => listener.shop_id === store)
    .slice(0, MOST_CORE_MEMBERS)
    .map((person) => ({
      id: person.id,
      uid: person.id,
      headimg: person.headimg,
      position_name: managedStore(person) ? '门店负责人' : person.listener.titles[0],
    }))
