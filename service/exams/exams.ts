/** `type`: 0 free, 1 free for those who follow the official account, 2 paid. */
export const exams = [
  {
    id: 1,
    name: '压力自测：你最近绷得有多紧',
    introduction: '<p>十个问题，看看身体和情绪都在说什么。</p>',
    type: 0,
    price: 0,
    order_count: 18_204,
  },
  {
    id: 2,
    name: '依恋类型测试',
    introduction: '<p>你在亲密关系里，是<b>靠近</b>还是后退？</p>',
    type: 1,
    price: 0,
    order_count: 9_312,
  },
  {
    id: 3,
    name: '睡眠质量评估',
    introduction: '<p>不是睡得久，就一定睡得好。</p>',
    type: 2,
    price: 9.9,
    order_count: 5_208,
  },
].map((exam) => ({ ...exam, cover_images: `/uploads/exam/${exam.id}.png` }))
