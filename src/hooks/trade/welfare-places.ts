import type { ConsumeCardList } from '@/api/records/orders'

type Terms = Pick<ConsumeCardList, 'order_type' | 'error' | 'error_info'>

const period = ({ error_info }: Terms) => {
  const duration = error_info?.duration ?? ''
  return duration === '天' ? '日' : duration
}

/** What a welfare card pays of a booking, as far as it is known. Not every page has a colon before the amount. */
export function consumeNote(terms: Terms, amount?: string, colon = ':') {
  const isShare = terms.order_type === 1
  if (!isShare && terms.error === 'consume_limited') return '公益约课耗卡金额已达上限'
  if (!isShare && terms.error === 'frequency_limited') return `本${period(terms)}课程次数已约完`
  const named = isShare ? `可耗卡金额${colon}` : '耗卡单价:'
  return `${amount ? `${named}${amount}，` : ''}余额不足时现金补足`
}

/** Why the card pays only a part where it could have had a welfare place. */
export function consumeNotice(terms: Terms) {
  if (terms.order_type !== 1) return ''
  if (terms.error === 'consume_limited') return '您的公益席位耗卡金额已达上限，仅支持部分耗卡'
  if (terms.error === 'frequency_limited')
    return `您本${period(terms)}的公益席位约课次数已用完，仅支持部分耗卡`
  return ''
}
