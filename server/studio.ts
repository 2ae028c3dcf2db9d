import { accountAreas } from './account/index.ts'
import { activityAreas } from './activities/index.ts'
import { agenda } from './agenda.ts'
import { bookingAreas } from './booking/index.ts'
import { chatAreas } from './chat/index.ts'
import { coachingAreas } from './coaching/index.ts'
import { communityAreas } from './community/index.ts'
import { contentAreas } from './content/index.ts'
import { createCore, type Area, type StudioOptions } from './core.ts'
import { demo } from './demo.ts'
import { liveAreas } from './live/index.ts'
import { mediaAreas } from './media/index.ts'
import { partnerAreas } from './partners/index.ts'
import { practiceAreas } from './practice/index.ts'
import { videoAreas } from './practice/video/index.ts'
import { tradeAreas } from './trade/index.ts'

/** What the server serves: one folder per subject, whose index names its areas. */
const areas: Area[] = [
  // Stands first: every request begins with what is due.
  agenda,
  ...accountAreas,
  ...mediaAreas,
  ...contentAreas,
  ...tradeAreas,
  ...bookingAreas,
  ...practiceAreas,
  ...videoAreas,
  ...chatAreas,
  ...liveAreas,
  ...activityAreas,
  ...communityAreas,
  ...coachingAreas,
  ...partnerAreas,
  demo,
]

/** The studio's server in memory: its `app` is a plain function from request to response. */
export function createStudio(options?: StudioOptions) {
  const studio = createCore(options)
  areas.forEach((area) => studio.use(area))
  return studio
}
