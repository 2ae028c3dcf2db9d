interface OfferRow {
  id: number
  courseId: number
  /** Its first and last day, counted from today. */
  from: number
  until: number
  /** Cents; 0 is a free claim. */
  price: number
  /** For which the course is then the member's. */
  days: number
}

export const offerRows: OfferRow[] = [
  { id: 1, courseId: 102, from: -2, until: 5, price: 4990, days: 90 },
  { id: 2, courseId: 103, from: -20, until: -10, price: 5900, days: 90 },
  { id: 3, courseId: 203, from: -1, until: 6, price: 0, days: 7 },
  { id: 4, courseId: 205, from: -20, until: -10, price: 0, days: 7 },
  { id: 5, courseId: 104, from: -1, until: 6, price: 0, days: 7 },
  { id: 6, courseId: 9, from: -1, until: 6, price: 0, days: 7 },
  { id: 7, courseId: 8, from: -20, until: -10, price: 0, days: 7 },
  { id: 8, courseId: 10, from: 1, until: 8, price: 0, days: 7 },
]
