/** Listeners name the one they belong to. */
export const stores = [
  {
    id: 3,
    name: '北窗心理工作室',
    address: '杭州市西湖区文三路',
    introduction_capture: '六位老师，擅长失眠与关系修复',
  },
  { id: 4, name: '深南心理空间', address: '深圳市福田区深南大道', introduction_capture: '职场压力与亲子沟通' },
].map((store) => ({ ...store, cover: `/uploads/store/${store.id}.png`, logo: `/uploads/store/logo-${store.id}.png` }))
