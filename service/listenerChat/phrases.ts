/** What a person who does not know how to begin can send with one tap. */
export const guidePhrases = [
  '老师好，我最近心里很乱，想找人说说',
  '我不知道从哪里说起，可以慢慢讲吗',
  '现在方便聊吗？',
  '我睡不着，想有人陪一会儿',
  '我和对象又吵架了',
  '怎么收费，可以先聊几句吗',
]

/** Everybody's common phrases at the start. */
export const phrases = {
  user: ['好的，谢谢老师', '我想一想再回复你', '现在不方便打电话，可以打字聊吗'],
  listener: [
    '你好，我在。慢慢说，不着急。',
    '听起来这段时间你一个人扛了很多。',
    '我正在通话中，结束后马上回复你。',
    '今天先好好休息，想说的时候随时找我。',
  ],
}
