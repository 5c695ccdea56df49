export const categories = [
  { id: 0, title: '全部' },
  { id: 1, title: '恋爱' },
  { id: 2, title: '婚姻家庭' },
  { id: 3, title: '职场学业' },
  { id: 4, title: '情绪' },
  { id: 5, title: '人际' },
]

interface Text {
  by: number
  category: number
  text: string
  isAnonymous?: boolean
  photos?: string[]
  likes?: number
  comments?: number
}

/** The newest one first. */
export const texts: Text[] = [
  {
    by: 1001,
    category: 3,
    text: '今天又是最后一个走的。地铁里有个小孩一直看着我笑，我突然就哭了。大家加班到几点？',
    likes: 128,
    comments: 3,
  },
  {
    by: 15,
    category: 1,
    isAnonymous: true,
    text: '分手第十六天。今晚没有看他的动态，给自己煮了面，加了两个蛋。',
    likes: 86,
    comments: 2,
  },
  {
    by: 1007,
    category: 2,
    text: '宝宝终于睡了。窗外的天快亮了，这是我一天里唯一安静的时候。',
    photos: ['/uploads/post/dawn.png'],
    likes: 204,
    comments: 5,
  },
  {
    by: 27,
    category: 4,
    text: '如果你现在还醒着：喝口温水，把脚放在地上，今晚不用解决所有的事。',
    likes: 312,
    comments: 8,
  },
  {
    by: 1009,
    category: 2,
    text: '还有二十天婚礼，请柬写到第三十张，手停下来了。我是不是还没准备好？',
    photos: ['/uploads/post/card-1.png', '/uploads/post/card-2.png'],
    likes: 45,
    comments: 4,
  },
  { by: 1005, category: 5, text: '十年的朋友，上次聊天是三个月前的一个“哈哈”。', likes: 67, comments: 1 },
  { by: 1006, category: 3, text: '倒计时四十天。图书馆的灯比我先累了。', likes: 33, comments: 2 },
  { by: 1004, category: 1, isAnonymous: true, text: '异地第二年，视频挂掉以后，房间特别大。', likes: 91, comments: 6 },
  {
    by: 27,
    category: 5,
    text: '今天有人问我，听了那么多难过的事，会不会也变得难过。会的。所以我每晚给阳台上的薄荷浇水，它什么都不问。',
    photos: ['/uploads/post/mint.png'],
    likes: 178,
    comments: 4,
  },
]
