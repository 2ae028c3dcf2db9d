import { account } from './account.ts'
import { activities } from './activities.ts'
import { agenda } from './agenda.ts'
import { appraisals } from './appraisals.ts'
import { bookingRecords } from './booking-records.ts'
import { cardPurchases } from './card-purchases.ts'
import { coaches } from './coaches.ts'
import { createCore, type Area, type StudioOptions } from './core.ts'
import { demoBookings } from './demo-bookings.ts'
import { demo } from './demo.ts'
import { files } from './files.ts'
import { followCourses } from './follow-courses.ts'
import { gifts } from './gifts.ts'
import { h5 } from './h5.ts'
import { halls } from './halls.ts'
import { im } from './im.ts'
import { mall } from './mall.ts'
import { mapService } from './map-service.ts'
import { materials } from './materials.ts'
import { meditation } from './meditation.ts'
import { members } from './members.ts'
import { news } from './news.ts'
import { onDemand } from './on-demand.ts'
import { payments } from './payments.ts'
import { policies } from './policies.ts'
import { practiceReport } from './practice-report.ts'
import { publish } from './publish.ts'
import { rooms } from './rooms.ts'
import { sharedLinks } from './shared-links.ts'
import { signIn } from './sign-in.ts'
import { ums } from './ums.ts'
import { yearReport } from './year-report.ts'

/** What the server serves: one file per area. A new area only has to be named here. */
const areas: Area[] = [
  // Stands first: every request begins with what is due.
  agenda,
  ums,
  account,
  members,
  payments,
  files,
  mapService,
  im,
  publish,
  materials,
  policies,
  h5,
  sharedLinks,
  halls,
  coaches,
  bookingRecords,
  appraisals,
  signIn,
  rooms,
  practiceReport,
  yearReport,
  followCourses,
  meditation,
  onDemand,
  activities,
  news,
  mall,
  gifts,
  cardPurchases,
  demo,
  demoBookings,
]

/** The studio's server in memory: its `app` is a plain function from request to response. */
export function createStudio(options?: StudioOptions) {
  const studio = createCore(options)
  areas.forEach((area) => studio.use(area))
  return studio
}
