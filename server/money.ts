/** Sums are made in cents; answers carry yuan as text, "88.00". */
export const yuan = (cents: number) => (cents / 100).toFixed(2)
