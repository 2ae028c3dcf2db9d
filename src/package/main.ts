import { openApp } from '@/start-up/open-app'
import { handInPhone } from './phone'

// Vendors' services are handed in here too, as `payment.use({ … })`. Those that aren't refuse.
void handInPhone().then(openApp)
