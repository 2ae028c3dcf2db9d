/** A booking as the studio itself has it (`demo/bookings`). */
export interface BookingRecord {
  course_plan_id: number
  status: number
  movements: { channel: unknown; amount: number }[]
}

/** What became of each booking of a class, and all that it took and gave back: `[20, '30: 8800']`. */
export const recordsOf = (classId: number, all: BookingRecord[]) =>
  all
    .filter(({ course_plan_id }) => course_plan_id === classId)
    .map(({ status, movements }) => [
      status,
      ...movements.map(({ channel, amount }) => `${channel}: ${amount}`),
    ])
