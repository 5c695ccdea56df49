const picture = (name: string) => `/uploads/store/joining-${name}.png`

/** What a business reads that would like to become a store. */
export const joining = {
  entryConditions: {
    title: '入驻条件',
    items: [
      '有营业执照，经营范围包含心理咨询或健康咨询',
      '有固定的接待场所，环境安静、私密',
      '至少两位持证老师，一年以上从业经验',
    ],
  },
  entryMethod: {
    title: '入驻方式',
    content: '准备好执照、场所照片和老师的证书，联系招商老师。资料齐全的，三个工作日内答复。',
    pic_url: '/uploads/banner/一起让更多人被听见.png',
  },
  platformSupport: {
    title: '平台支持',
    sections: [
      { pic_url: '/uploads/banner/流量支持.png', items: ['首页门店专区展示', '老师名片带门店标识'] },
      { pic_url: '/uploads/banner/成长支持.png', items: ['每月督导一次', '老师培训课程五折'] },
    ],
  },
  entryFee: {
    title: '入驻费用',
    table: [
      [
        {
          time: '时间',
          platformStore: '平台门店',
          cooperationAuthorization: '合作授权',
          discount: '优惠',
          total: '合计',
        },
        { time: '一年', platformStore: '3000', cooperationAuthorization: '2000', discount: '-500', total: '4500' },
        { time: '两年', platformStore: '6000', cooperationAuthorization: '4000', discount: '-2000', total: '8000' },
      ],
    ],
  },
  entryProcess: {
    title: '入驻流程',
    steps: [
      { pic_url: picture('talk'), title: '联系招商老师' },
      { pic_url: picture('papers'), title: '提交资料' },
      { pic_url: picture('contract'), title: '审核、签约' },
      { pic_url: picture('open'), title: '门店上线' },
    ],
    contactInfo: '招商老师：何老师，工作日 9:30–18:30',
    pic_url: '/uploads/code/velqa-store.svg',
  },
}
