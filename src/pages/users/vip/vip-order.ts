/**
 * Tells whether an order is paid: status 1 alone counts.
 */
export const isPaid = ({ status }: { status: number }) => status === 1
