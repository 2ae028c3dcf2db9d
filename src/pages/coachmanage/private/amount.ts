import type { Amount } from '@/api/types'
import { toCents } from '@/utils/money'

/** What a coach typed is a plain number of at least one cent. */
export const isAmount = (typed: Amount) => /^[\d.]+$/.test(String(typed).trim()) && toCents(typed) > 0
