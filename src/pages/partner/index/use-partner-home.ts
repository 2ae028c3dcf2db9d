/*
 * Loads the partner at each show of the home, copies the record into the session and notes the
 * role in storage, where `readRole` finds it. A failed request leads to the mine tab instead,
 * provided the home is still on top.
 */
import { computed, reactive } from 'vue'
import { recordOf } from '@/api/answers'
import { partnerApi, type Partner } from '@/api/PartnerApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { isOnTop, onShow, push, replace, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { rememberRole, roleGroup } from '../roles'
import { keepInSession } from './session-partner'

/** The partner's record and the gift for newcomers, both asked for at every show. */
export function usePartnerHome() {
  const page = usePage()

  const partner = useLatest(async (): Promise<Partner> => {
    try {
      return await partnerApi.getIndexDetail()
    } catch (error) {
      // Who has gone on meanwhile stays where they are.
      if (isOnTop(page)) {
        toast((error as Error).message)
        void replace('/pages/mine/index')
      }
      // Thrown on so that the failure doesn't pass for an answer and no role is noted.
      throw error
    }
  })
  keepInSession(() => partner.value)
  const gift = useLatest(partnerApi.getAppGiftid)

  onShow(async () => {
    // Not awaited: a slow gift must not delay the role.
    void gift.run()
    const answer = await partner.run()
    // It may come after a logout.
    if (answer && useAppStore().isLogin) rememberRole(answer)
  })

  function openTeam() {
    // Without a record the group is unknown, so the sales list opens with no query.
    if (!partner.value) return push('/pages/partner/sales/list')
    const { name, parent_id } = partner.value
    return push(`/pages/partner/${roleGroup(partner.value)}/list`, {
      partner_name: name,
      parent_id: parent_id || undefined,
    })
  }

  return reactive({
    partner: computed(() => partner.value),
    openTeam,
    openMoreCodes: () => push('/pages/partner/index/morecode', { giftdata: recordOf(gift.value) ?? {} }),
  })
}
