import { formatAddress } from '@/shell'
import { useAppStore } from '@/store'

/** The path of a share card: a partner's own id goes along. */
export function partnerPath(route: string, query: Record<string, string> = {}) {
  const { partner_id } = useAppStore().userInfo
  return formatAddress({ route, query: partner_id ? { ...query, partner_id: String(partner_id) } : query })
}
