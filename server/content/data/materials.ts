import type { CmsMaterial } from '../../../src/api/types.ts'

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
  score_rule: {
    title: '积分规则',
    content:
      '<p>1. 到店或线上完成一节课，获得10积分；课后评价再得5积分。</p><p>2. 购买课程卡、充值与商城消费，每满1元获得1积分。</p><p>3. 积分可在商城兑换瑜伽用品或抵扣现金，100积分抵1元。</p><p>4. 积分自获得之日起一年内有效，退款时相应积分会一并扣回。</p>',
  },
  video_member_agreement: {
    title: '录播课会员服务协议',
    content:
      '<h3>一、服务内容</h3><p>会员有效期内可观看全部标有“会员”的录播课，课程会持续更新，也可能因版权到期而下架。</p><h3>二、有效期</h3><p>自支付成功时起算。多次购买的，时长依次累加。</p><h3>三、使用范围</h3><p>会员仅限本人使用，请勿转借账号，或下载、翻录、传播课程内容。</p><h3>四、退款</h3><p>数字内容一经开通，除法律另有规定外不支持退款。遇到无法播放等问题，请联系客服。</p>',
  },
  video_auth_agreement: {
    title: '授权协议书',
    content:
      '<h3>一、授权内容</h3><p>您同意 Lumora 查询您在原 Calmfield 视频网的剩余点数与天数，并将其转入当前登录的账户。</p><h3>二、使用的信息</h3><p>为核对身份，我们会把您的手机号提供给原视频网，不作其他用途。</p><h3>三、转入之后</h3><p>每个账户只能授权一次。转入的点数与天数仅用于观看录播课，不能退回或兑换现金。</p>',
  },
  member_bundle_purchase: {
    title: 'VIP 购买协议',
    content:
      '<h3>一、权益</h3><p>VIP 有效期内可学习会员课程，并以会员价购买系统课与充值。各项权益以购买页展示为准。</p><h3>二、有效期</h3><p>自支付成功时起算，到期前续费的，时长依次累加。到期不会自动扣费。</p><h3>三、退款</h3><p>开通后七日内未使用任何权益的，可联系客服申请退款。</p>',
  },
  CRM_partner_join_agreement: {
    title: '顾问合作协议',
    content:
      '<h3>一、合作方式</h3><p>顾问向朋友介绍 Lumora 的课程与产品，并协助会员选课、用卡。</p><h3>二、收益</h3><p>会员通过您的分享完成消费后，佣金在次月结算，可在顾问中心提现。会员退款时，相应佣金会扣回。</p><h3>三、约定</h3><p>请如实介绍课程效果与价格，不作夸大承诺，并妥善保管会员的个人信息。</p>',
  },
  ios_pay_guide: {
    title: '支付引导',
    content: '',
    thumb_media_url: 'oss://article/pay-guide.jpg',
  },
}
