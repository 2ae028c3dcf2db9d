import { computed, reactive } from 'vue'
import { partnerApi, type PartnerLinkRequest } from '@/api/PartnerApi'
import { useLatest } from '@/hooks/asking/use-latest'

/** A link that the server saves for the partner: to the app, or to one product. It is asked for at once. */
export function usePromotionLink(request: PartnerLinkRequest) {
  const saved = useLatest(() => partnerApi.linksave(request))
  let asked = saved.run()

  const url = computed(() => {
    const { key, promotion_purchase_link, product_purchase_link } = saved.value ?? {}
    const address = request.type === 1 ? promotion_purchase_link : product_purchase_link
    return address && key ? `${address}?key=${key}` : ''
  })

  return reactive({
    /** Empty until it has arrived. */
    url,
    expiredAt: computed(() => saved.value?.expired_at),
    /** Waits for the link; one that failed is asked for again. */
    async arrive() {
      if (saved.failed) asked = saved.run()
      await asked
    },
  })
}
