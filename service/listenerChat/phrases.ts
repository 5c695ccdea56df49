/** What a person who does not know how to begin can send with one tap. */
export const guidePhrases = [
  '老师好，我最近心里很乱，想找人说说',
  '我不知道从哪里说起，可以慢慢讲吗',
  '现在方便聊吗？',
  '我睡不着，想有人陪一会儿',
  '我和对象又吵架了',
  '怎么收费，可以先聊几句吗',
]
