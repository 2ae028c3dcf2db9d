/*
 * Puts the booking areas into one array, so that whoever sets up the server can take them together
 * instead of importing each one.
 */
import type { Area } from '../core.ts'
import { appraisals } from './appraisals.ts'
import { bookingRecords } from './booking-records.ts'
import { attendance } from './attendance.ts'
import { checkout } from './checkout.ts'
import { demoBookings } from './demo-bookings.ts'
import { halls } from './halls.ts'
import { signIn } from './sign-in.ts'

export const bookingAreas: Area[] = [
  halls,
  checkout,
  bookingRecords,
  appraisals,
  signIn,
  demoBookings,
  attendance,
]
