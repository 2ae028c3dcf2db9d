import type { CmsMaterial } from '../../src/api/types.ts'

/** Texts and pictures of the content store, by label. */
export const materials: Record<string, CmsMaterial<unknown>> = {
  studio_class_notes: {
    title: '上课须知',
    content:
      '<p>1. 请提前15分钟到店，在前台或教室门口扫码签到。</p><p>2. 穿着舒适、有弹性的衣物，门店提供瑜伽垫与辅具。</p><p>3. 课前两小时避免进食正餐，练习后半小时再喝冷饮。</p><p>4. 开课10分钟后，为保证安全与他人体验，将不再入场。</p><p>5. 如有旧伤、怀孕或处于生理期，请在课前告知教练。</p>',
  },
  online_class_notes: {
    title: '上课须知',
    content:
      '<p>1. 开课前可在“我的预约”中签到并进入课堂。</p><p>2. 请准备瑜伽垫，把手机横放在离垫子两米左右的位置。</p><p>3. 建议使用无线网络，并将手机电量保持在50%以上。</p><p>4. 课程中教练会通过画面指导动作，请确认光线充足。</p>',
  },
  online_class_introduce: {
    title: '线上小班课介绍',
    content:
      '<p><img src="oss://article/online-class.jpg" alt=""></p><h3>掌上瑜伽馆</h3><p>不用赶路，打开手机就能走进课堂。每节课最多十二人，像在教室里一样被看见。</p><h3>名师在线指导</h3><p>门店资深教练实时授课，随时纠正你的体式。</p><h3>瑜伽好搭子</h3><p>固定的时间、熟悉的同伴，让练习更容易坚持。</p>',
  },
  private_online_class_introduce: {
    title: '线上私教课介绍',
    content:
      '<p><img src="oss://article/private-class.jpg" alt=""></p><p>一对一的时间只属于你。教练会根据你的身体状况安排每一节课，并在课后给出练习建议。</p>',
  },
  ios_pay_guide: {
    title: '支付引导',
    content: '',
    thumb_media_url: 'oss://article/pay-guide.jpg',
  },
}
