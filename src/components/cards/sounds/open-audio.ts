import type { MeditationAudio } from '@/api/MeditationApi'
import { needLogin } from '@/hooks/account/need-login'
import { push } from '@/shell'

/** What a tap on an audio's card does. The player checks the VIP right itself. */
export const openAudio = ({ id }: MeditationAudio) => needLogin() && push('/pages/meditate/audio', { id })
