import type { Area } from '../core.ts'
import { artwork } from './artwork.ts'
import { cardPurchases } from './card-purchases.ts'
import { cardShop } from './card-shop.ts'
import { couponShop } from './coupon-shop.ts'
import { gifts } from './gifts.ts'
import { payments } from './payments.ts'
import { vip } from './vip.ts'

export const tradeAreas: Area[] = [payments, gifts, cardShop, cardPurchases, couponShop, vip, artwork]
