/** Listeners name the one they belong to. */
export const stores = [
  {
    id: 3,
    name: '北窗心理工作室',
    address: '杭州市西湖区文三路',
    introduction_capture: '三位老师，擅长失眠与关系修复',
    business_time: '每天 10:00–22:00，夜间线上接听',
    introduction:
      '<p>北窗朝着一条安静的小路，下午的光从不刺眼。我们在这里听人说话，已经第七年。</p><p>来的人大多睡不好：有人在等一个不会再响的电话，有人在婚姻里说不出一句真话。三位老师各有所长，第一次来不必想好要说什么，坐下喝口热茶就好。</p>',
    qualifications: ['营业执照', '心理咨询服务备案', '优秀合作门店'],
  },
  {
    id: 4,
    name: '深南心理空间',
    address: '深圳市福田区深南大道',
    introduction_capture: '职场压力与亲子沟通',
    business_time: '周一至周六 12:00–21:30',
    introduction:
      '<p>写字楼的灯亮到很晚，我们也是。深南的老师多半在公司里待过，知道“再坚持一下”有多重。</p><p>也陪父母和孩子坐下来，把吵了一百遍的那句话换一种说法。</p>',
    qualifications: ['营业执照', '心理咨询服务备案'],
  },
].map(({ id, qualifications, ...store }) => ({
  ...store,
  id,
  cover: `/uploads/store/${id}.png`,
  logo: `/uploads/store/logo-${id}.png`,
  background: ['', '-room', '-garden'].map((view) => `/uploads/store/${id}${view}.png`).join(','),
  qualifications: qualifications.map((name) => `/uploads/certificate/${name}.png`).join(','),
}))

/**
 * addListener asks with 0 for an entry that has no shop_id; neither store has that id, so the name
 * is empty. The answer is stored on the listener as shop_name, 深南心理空间 for store 4, and is not
 * looked up again: a store renamed at run time keeps its old name there.
 */
export const nameOfStore = (store: number) => stores.find(({ id }) => id === store)?.name ?? ''
