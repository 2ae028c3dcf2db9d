/*
 * Gathers the areas of trade into one list, in which each entry is a function that sets up its
 * area.
 */
import type { Area } from '../core.ts'
import { artwork } from './artwork.ts'
import { cardPurchases } from './cards/card-purchases.ts'
import { cardShop } from './cards/card-shop.ts'
import { couponShop } from './coupon-shop.ts'
import { gifts } from './gifts.ts'
import { payments } from './payments.ts'
import { vip } from './vip.ts'

/**
 * Helpers such as sales are reached through `studio.use` instead.
 */
export const tradeAreas: Area[] = [payments, gifts, cardShop, cardPurchases, couponShop, vip, artwork]
