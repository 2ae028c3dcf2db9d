/*
 * Chooses the code and the words for each of a partner's three promotion posters. `codeStrip`
 * reads the session's user and returns a strip that fits `stripPoster`, together with the measures
 * below.
 */
import type { UserInfo } from '@/store'
import { partnerShareLink } from '../sharing/links'
import { artwork, contactOf, officialAccount, type CodeStrip, type StripMeasures } from '../sharing/poster'

/** A partner's three personal codes: for the official account, the app and the mini program. */
export const codeKinds = {
  official: { title: '公众号推广码', background: artwork('alliance/official') },
  h5: { title: 'APP推广码', background: artwork('alliance/appmain') },
  mp: { title: '小程序推广码', background: artwork('alliance/smallprogram') },
}

export type CodeKind = keyof typeof codeKinds

/** `appLink` is the one that the server has saved. */
export function codeStrip(kind: CodeKind, user: UserInfo, appLink: string): CodeStrip {
  // Only this kind passes a contact on, so the other two are drawn as plain strips, which never
  // show a label.
  if (kind === 'official') {
    return { ...officialAccount, code: user.wechat_service_account_qrcode ?? '', contact: contactOf(user) }
  }
  const invitation = `${user.nickname ?? ''}邀您加入Lumora瑜伽`
  if (kind === 'h5') return { code: appLink, label: '', lines: [invitation, '下载App，领取新人专属福利！'] }
  // Empty without a `partner_id`; the strip then keeps its words but has no code.
  const code = partnerShareLink(user.partner_id, { partner_name: user.nickname })
  return { code, label: '', lines: [invitation, '快来体验吧！'] }
}

/**
 * Added to the picture's height: a picture of 750 by 1000 gives a poster 1256 high, or 1312 with a
 * contact.
 */
export const codePosterMeasures: StripMeasures = {
  plain: { height: 256, codeTop: 48, baselines: [118, 158] },
  withContact: { height: 312, codeTop: 46, baseline: 262, middles: [228, 522] },
}
