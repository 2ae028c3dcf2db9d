import { watch } from 'vue'
import type { Partner } from '@/api/PartnerApi'
import { useAppStore } from '@/store'
import { ums } from '@/ums'
import { sameId } from '@/utils/ids'

/** Codes and posters read the partner from the session's user. */
export function copyToSession(partner: Partner) {
  ums.authService.setUser({
    partner_id: partner.id,
    partner_name: partner.name,
    promotion_type: partner.promotion_type,
    wechat_link: partner.wechat_link,
    wechat_qrcode: partner.wechat_qrcode,
    wechat_qrcode_path: partner.wechat_qrcode_path,
    enterprise_wechat_link: partner.enterprise_wechat_link,
    enterprise_wechat_qrcode: partner.enterprise_wechat_qrcode,
    enterprise_wechat_qrcode_path: partner.enterprise_wechat_qrcode_path,
    wechat_service_account_qrcode: partner.wechat_service_account_qrcode,
  })
}

/** Copies each answer, and once more when the user comes without it, as just after a start or another login. */
export function keepInSession(answer: () => Partner | undefined) {
  const store = useAppStore()
  watch(answer, (partner) => partner && copyToSession(partner), { flush: 'sync' })
  watch([() => store.userInfo.partner_id, () => store.userInfo.partner_name], ([id, name]) => {
    const partner = answer()
    if (!name && partner && sameId(partner.id, id)) copyToSession(partner)
  })
}
