/*
 * Reads the server's answer about a renewal's payment: whether it is paid, whether asking again
 * makes sense, and which title to show.
 */
import type { CardPurchaseStatus } from '@/api/CourseCardApi'

const statuses = { paying: 0, unknown: 2, paid: 10, cancelled: -10 }

export const isRenewed = ({ status }: CardPurchaseStatus) => status === statuses.paid

/** Asking again may still bring something new. */
export const isOpen = ({ status }: CardPurchaseStatus) => [statuses.paying, statuses.unknown].includes(status)

const titles = { [statuses.paying]: '支付中', [statuses.paid]: '支付成功', [statuses.cancelled]: '已取消' }

/**
 * A status without a title, such as 2, reads the same as no answer.
 */
export const renewalTitle = (answer?: CardPurchaseStatus) => (answer && titles[answer.status]) ?? '查询超时'
