import type { Id } from '@/api/types'
import { storage } from '@/shell'

const key = 'coach_org_id'

/**
 * The organisation that the workbench works in; empty until one is chosen. A page that changes something reads
 * it once, when it is made: what it sends then goes where its records came from, whatever is chosen later.
 */
export const currentOrg = (): Id => storage.get<Id>(key) ?? ''

export const chooseOrg = (id: Id) => storage.set(key, id)
