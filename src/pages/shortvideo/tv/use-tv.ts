/*
 * Loads a video's renditions, hands them to a chosen TV and then steers it. Commands go out
 * through `casting` without an answer; the TV's state and position come back through one monitor,
 * which sets `isCast` and `isPaused`. So each command, and each showing of the page, also asks for
 * a report.
 */
import { onScopeDispose, reactive } from 'vue'
import { listOf } from '@/api/answers'
import type { PlayRendition } from '@/api/records/renditions'
import { shortVideoApi } from '@/api/ShortVideoApi'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { lastCast, useCastDevices } from '@/hooks/outside/use-cast-devices'
import { casting } from '@/platform/casting/casting'
import type { Renderer, TransportState } from '@/platform/casting/dlna'
import { backOrHome, onShow, usePage } from '@/shell'

/** How long a TV is given to do what it was told. */
const reactionTime = 300

/**
 * A lesson alone brings its name along; for the others the title falls back to the page's query.
 * An unknown type gives an empty list.
 */
async function mediaOf(
  type: string | undefined,
  id: string,
): Promise<{ name?: string; list: PlayRendition[] }> {
  if (type === 'shortvideo') {
    const lesson = await shortVideoApi.getCourseNodeVideo(id)
    return { name: lesson?.name, list: listOf(lesson?.videos) }
  }
  if (type === 'video') return { list: listOf((await shortVideoApi.paymentVerify(id))?.playList) }
  if (type === 'stalking') return { list: listOf(await shortVideoApi.getFollowCourse({ ali_video_id: id })) }
  return { list: [] }
}

/** Hands a video to a TV, and is its remote control from then on. */
export function useTv() {
  const page = usePage()
  const { video_id = '', type, name = '' } = page.query
  const media = useLatest(() => mediaOf(type, video_id))
  const devices = useCastDevices()
  const [, once] = useBusy()
  let position: unknown = 0
  let hasCastHere = false

  // The state is asked for after the pause, as a TV asked at once might still report the old one.
  const command = (send: () => void) =>
    once(async () => {
      send()
      casting.getPositionInfo()
      await page.wait(reactionTime)
      casting.getTransportState()
    })

  const tv = reactive({
    devices,
    /** The TV has this page's video. */
    isCast: false,
    isPaused: false,
    get title() {
      return media.value?.name ?? name
    },

    searchAgain() {
      devices.isSearching = true
      devices.search()
      // The renditions are loaded again too if that had failed, or a found TV would get nothing to
      // play.
      if (media.failed) void media.run()
    },
    /** Hands the video to the TV that the member chose. */
    async getUdnPlay(device: Renderer) {
      if (!(await devices.cast(device, video_id, media.value?.list))) return
      hasCastHere = tv.isCast = true
      tv.isPaused = false
    },
    resume: () => command(() => casting.resumeVideo(position)),
    pause: () => command(() => casting.pauseVideo()),
    stop() {
      casting.stopVideo()
      void backOrHome()
    },
  })

  function follow(state: TransportState) {
    // After a cast from this page, a STOPPED report leaves the remote control in place.
    if (state === 'STOPPED' && !hasCastHere) tv.isCast = false
    // A TV that plays another video than this page's changes nothing here.
    if ((state !== 'PLAYING' && state !== 'PAUSED_PLAYBACK') || lastCast.get() !== video_id) return
    tv.isCast = true
    tv.isPaused = state === 'PAUSED_PLAYBACK'
  }

  // Code 1 carries the transport state; other reports are taken as the position, which resume()
  // hands back.
  onScopeDispose(
    casting.setPlayMonitor((report) =>
      report.code === 1 ? follow(report.result) : (position = report.result),
    ),
  )
  onShow(() => {
    casting.getTransportState()
    casting.getPositionInfo()
  })
  void media.run()
  devices.search()
  return tv
}
