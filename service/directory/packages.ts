/** Packages of several sessions around one theme. */
export const packages = [
  { id: 301, title: '走出失恋·七次陪伴', price: 299, time: 210, type_text: '语音' },
  { id: 302, title: '睡个好觉·失眠调理', price: 199, time: 150, type_text: '语音' },
  { id: 303, title: '婚姻修复·夫妻沟通课', price: 599, time: 300, type_text: '视频' },
  { id: 304, title: '和自己和解·原生家庭', price: 459, time: 240, type_text: '语音' },
  { id: 305, title: '职场减压·五次文字倾诉', price: 99, time: 150, type_text: '图文' },
].map((one) => ({ ...one, logo: `/uploads/package/${one.id}.png` }))
