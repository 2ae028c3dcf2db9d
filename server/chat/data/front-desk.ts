/** `.env` tells the app the same id. */
export const deskProfile = { userID: '900001', nick: 'Lumora 小助手', avatar: 'oss://logo/groups.png' }

export const welcome = '你好，我是 Lumora 的自动回复小助手[微笑] 约课、会员卡、营业时间，都可以问我。'

/**
 * The patterns overlap: “取消约课” fits the first and the second. Whoever takes the first match
 * depends on this order, with the narrower wish about cancelling ahead of booking in general.
 */
export const topics = [
  {
    words: /取消|退/,
    answer: '在“我的”里打开预约记录，选中那节课就能取消；能否退回次数，课程详情里有说明。',
  },
  {
    words: /约|课/,
    answer: '在首页进入约课，选好门店和日期就能预约。满员的课可以先排队，有空位会自动补上。',
  },
  {
    words: /卡|会员|价|钱/,
    answer: '你的会员卡和剩余次数都在“我的”里。想办新卡，可以先看看有没有能用的优惠券。',
  },
  { words: /时间|几点|营业|地址|在哪/, answer: '各门店的地址、电话和当天的课表，都在约课页的门店信息里。' },
  { words: /谢/, answer: '不客气，垫上见[合十]' },
  { words: /你好|您好|在吗|hi|hello/i, answer: '你好呀[微笑] 想了解约课、会员卡，还是营业时间？' },
]

/**
 * Names the subjects that `topics` covers, so a new topic may need a change here too.
 */
export const otherAnswer = '收到啦。我只会回答约课、会员卡和营业时间；别的事请点聊天页右上角的“客服”。'
