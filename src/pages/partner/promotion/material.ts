/*
 * Decides what a promotion material carries when it is passed on: the strip of codes below its
 * picture, or its link for the clipboard. `materialStrip` picks the order link or the official
 * account's code by the poster's type, and `copyLink` reports a share through `countShare` once
 * the copy has worked.
 */
import { partnerApi, type PromotionMaterial } from '@/api/PartnerApi'
import { noteFailure } from '@/hooks/asking/failures'
import { device } from '@/platform/device'
import { toast } from '@/shell'
import type { UserInfo } from '@/store'
import { partnerShareLink } from '../sharing/links'
import { contactOf, officialAccount, type CodeStrip, type StripMeasures } from '../sharing/poster'

export const posterKinds = { official: 0, product: 1, counsellor: 2 }

/** Empty when the poster doesn't say where it leads. */
function orderLink(
  { promotion_type, related_products, related_page }: PromotionMaterial,
  partnerId?: number,
) {
  // Comes before the products, so a counsellor poster leads to its page even if it also names a
  // product.
  if (promotion_type === posterKinds.counsellor) {
    return related_page == null ? '' : partnerShareLink(partnerId, { related_page })
  }
  if (!related_products) return ''
  const { product_type, product_id } = related_products
  return partnerShareLink(partnerId, { product_type, product_id })
}

/** Posters that sell carry the partner's order link, everything else the official account's code. */
export function materialStrip(material: PromotionMaterial, user: UserInfo): CodeStrip {
  const contact = contactOf(user)
  // A missing type becomes NaN, which is not in the list, so such a material gets the official
  // account's code.
  const sells = [posterKinds.product, posterKinds.counsellor].includes(material.promotion_type ?? NaN)
  if (!sells) return { ...officialAccount, code: user.wechat_service_account_qrcode ?? '', contact }
  const label = '扫码下单'
  return {
    code: orderLink(material, user.partner_id),
    label,
    lines: [label, officialAccount.lines[1]],
    contact,
  }
}

export const materialPosterMeasures: StripMeasures = {
  plain: { height: 208, codeTop: 24, baselines: [98, 138] },
  withContact: { height: 264, codeTop: 24, baseline: 236, middles: [227, 523] },
}

/**
 * Not awaited, and a failure is only noted, so counting can't hold up or break the sharing itself.
 */
export const countShare = ({ id }: PromotionMaterial) =>
  void partnerApi.articleShare({ material_id: id }).catch(noteFailure)

export async function copyLink(material: PromotionMaterial) {
  if (!material.share_link) return
  try {
    // Joined with "&", so `share_link` must already have a query.
    await device.copy(`${material.share_link}&web=true`)
  } catch (error) {
    // Returns here so that a failed copy is neither announced nor counted.
    return noteFailure(error)
  }
  toast('复制成功')
  countShare(material)
}
