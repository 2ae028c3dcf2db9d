import dayjs from 'dayjs'

/** A moment as the server writes it: local time, "2030-01-31 18:30:00". */
export const serverTime = (ms: number) => dayjs(ms).format('YYYY-MM-DD HH:mm:ss')

/** Sums are made in cents; answers carry yuan as text, "88.00". */
export const yuan = (cents: number) => (cents / 100).toFixed(2)

export const sumOf = (rows: { cents: number }[]) => rows.reduce((sum, { cents }) => sum + cents, 0)

/** How often something was played, as people read it: "860" or "3.9万". */
export const countText = (count: number) =>
  count < 10_000 ? String(count) : `${Math.round(count / 1000) / 10}万`
