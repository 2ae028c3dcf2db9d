import type { Area } from '../core.ts'
import { cardPurchases } from './card-purchases.ts'
import { gifts } from './gifts.ts'
import { payments } from './payments.ts'

export const tradeAreas: Area[] = [payments, gifts, cardPurchases]
