/**
 * Holds the categories of the board and the posts and answers that it starts out with, as plain
 * data without any logic. Each category gets its id a second time as `value`, so both names give
 * the same number. A text points to its category by that id and to its writers by number.
 * `categories` is also read by position: writing.ts puts a post without a usable category under
 * `categories[1]`, so a new entry belongs at the end.
 */
export const categories = [
  { id: 0, title: '全部' },
  { id: 1, title: '恋爱' },
  { id: 2, title: '婚姻家庭' },
  { id: 3, title: '职场学业' },
  { id: 4, title: '情绪' },
  { id: 5, title: '人际' },
].map((category) => ({ ...category, value: category.id }))

interface Text {
  by: number
  /**
   * An id from `categories`. The entries below use 1 to 5, and none has 0.
   */
  category: number
  text: string
  isAnonymous?: boolean
  photos?: string[]
  likes?: number
  /**
   * Pairs in this order: `[27, '…']` is an answer written by 27. Left out where nobody has
   * answered, as in the last entry.
   */
  answers?: [by: number, text: string][]
}

/** The newest one first. */
export const texts: Text[] = [
  {
    by: 15,
    category: 1,
    text: '凌晨一点，窗外的月亮特别亮。以前这种时候，我都会第一个拍给他看。',
    likes: 12,
    answers: [[2014, '月亮替你保管着呢，先睡吧。']],
  },
  {
    by: 1001,
    category: 3,
    text: '今天又是最后一个走的。地铁里有个小孩一直看着我笑，我突然就哭了。大家加班到几点？',
    likes: 128,
    answers: [
      [27, '昨晚九点半。路过那个小孩的笑，也算今天的一份奖金。'],
      [1008, '抱抱，我八点，已经算早的了。'],
      [2001, '哭一下很正常，身体在替你说累。'],
    ],
  },
  {
    by: 15,
    category: 1,
    isAnonymous: true,
    text: '分手第十六天。今晚没有看他的动态，给自己煮了面，加了两个蛋。',
    likes: 86,
    answers: [
      [27, '两个蛋，很好。今晚先这样就够了。'],
      [1005, '第十六天，比第十五天更厉害。'],
    ],
  },
  {
    by: 1007,
    category: 2,
    text: '宝宝终于睡了。窗外的天快亮了，这是我一天里唯一安静的时候。',
    photos: ['/uploads/post/dawn.png'],
    likes: 204,
    answers: [
      [1009, '辛苦了，那十分钟是你的。'],
      [27, '天亮之前的安静，留给你自己。'],
      [1001, '妈妈也要睡一会儿呀。'],
    ],
  },
  {
    by: 27,
    category: 4,
    text: '如果你现在还醒着：喝口温水，把脚放在地上，今晚不用解决所有的事。',
    likes: 312,
    answers: [
      [15, '正醒着。喝水去了，谢谢老师。'],
      [1006, '脚放在地上那一下，真的有用。'],
    ],
  },
  {
    by: 1009,
    category: 2,
    text: '还有二十天婚礼，请柬写到第三十张，手停下来了。我是不是还没准备好？',
    photos: ['/uploads/post/card-1.png', '/uploads/post/card-2.png'],
    likes: 45,
    answers: [
      [2001, '停下来不等于不想走，只是想看清楚。'],
      [1007, '我当年也这样，写到第二十张。'],
    ],
  },
  {
    by: 1005,
    category: 5,
    text: '十年的朋友，上次聊天是三个月前的一个“哈哈”。',
    likes: 67,
    answers: [[1002, '发个“路过那家店，想起你了”试试？']],
  },
  {
    by: 1006,
    category: 3,
    text: '倒计时四十天。图书馆的灯比我先累了。',
    likes: 33,
    answers: [[2002, '图书馆的灯会再亮，你也会。']],
  },
  {
    by: 1004,
    category: 1,
    isAnonymous: true,
    text: '异地第二年，视频挂掉以后，房间特别大。',
    likes: 91,
    answers: [[27, '房间大的时候，可以先打开一盏小灯。']],
  },
  {
    by: 27,
    category: 5,
    text: '今天有人问我，听了那么多难过的事，会不会也变得难过。会的。所以我每晚给阳台上的薄荷浇水，它什么都不问。',
    photos: ['/uploads/post/mint.png'],
    likes: 178,
  },
]
