/*
 * Plays the part of a TV for the casting interface. One reactive record holds the address, state
 * and position; the window in the stage is given that record and hands its time back through
 * onTime. State and position are told to the monitors, not returned. Stopping, by a call or from
 * the window, clears the record and reports it.
 */
import { defineAsyncComponent, reactive } from 'vue'
import { phone, stage } from '@/shell'
import { mountInStage } from '../layers/layer'
import type { Casting, PlayReport, TransportState } from './dlna'

const TvWindow = defineAsyncComponent(() => import('../stand-ins/TvWindow.vue'))

const device = { name: '客厅的电视（演示）', udn: 'uuid:lumora-demo-tv' }
const searchTime = 600

/** One TV that is found on Wi-Fi and plays on by itself, in a small window above the pages. */
export function simulatedTv(): Casting {
  const tv = reactive({ url: '', state: 'STOPPED' as TransportState, position: 0 })
  const monitors = new Set<(report: PlayReport) => void>()
  let shown: { remove(): void } | undefined

  /** A TV answers a moment later, as over a network. */
  const report = (now: () => PlayReport) => queueMicrotask(() => monitors.forEach((hear) => hear(now())))
  // The state is read when the report goes out, so a change made later in the same turn is already
  // in it.
  const reportState = () => report(() => ({ code: 1, result: tv.state }))

  function stopVideo() {
    shown?.remove()
    shown = undefined
    Object.assign(tv, { url: '', state: 'STOPPED', position: 0 })
    reportState()
  }

  // After a stop there is no address, so resuming or pausing leaves the state at STOPPED.
  function turnTo(state: TransportState) {
    if (tv.url) tv.state = state
  }

  return {
    startSearch(hear) {
      // Heard during the call itself, before the caller holds the function that ends the search.
      hear({ code: 0 })
      const timer = setTimeout(() => {
        hear({ code: 1, result: phone.network === 'wifi' ? [device] : [] })
        hear({ code: 2 })
      }, searchTime)
      return () => clearTimeout(timer)
    },
    playVideo({ udn, mediaURL }, hear) {
      if (udn !== device.udn || phone.network !== 'wifi') return hear({ code: -1, desc: '播放失败' })
      // A second video replaces the window without a STOPPED report in between.
      shown?.remove()
      Object.assign(tv, { url: mediaURL, state: 'PLAYING', position: 0 })
      const onTime = (seconds: number) => (tv.position = seconds)
      if (stage.view.el) shown = mountInStage(TvWindow, { tv, name: device.name, onTime, onOff: stopVideo })
      hear({ code: 0, desc: '播放成功' })
    },
    setPlayMonitor(hear) {
      monitors.add(hear)
      return () => void monitors.delete(hear)
    },
    getTransportState: reportState,
    getPositionInfo: () => report(() => ({ code: 7, result: tv.position })),
    resumeVideo: () => turnTo('PLAYING'),
    pauseVideo: () => turnTo('PAUSED_PLAYBACK'),
    stopVideo,
  }
}
