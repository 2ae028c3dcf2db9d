/*
 * Joins three parts into one engine: a line to the server, the own devices and the connections to
 * the others. Messages from the line go through `onMessage` to the others, and each change of an
 * own device goes through `publish` to the server and to all peers. Entering, being refused and
 * leaving share `hangUp`, which resets the line and the entry state together.
 */
import { tellAll } from '@/shell/page/page'
import { openLine } from '../../chat/line'
import { ServiceError } from '../../service'
import type { EnterParams, RtcEngine, RtcEvents, StreamType } from '../rtc-engine'
import { createOthers, type Emit } from './others'
import { createOwnDevices } from './own-devices'
import type { FromRoom, ToRoom } from './signals'

function check(isGood: unknown, what: string) {
  if (!isGood) throw new ServiceError('bad-parameter', `Invalid ${what}`)
}

const checkStreamType = (type: StreamType) => check(type === 'camera' || type === 'screen', 'stream type')

/** Picture and sound from browser to browser, by WebRTC. The studio's server only introduces them to each other. */
export function createBrowserEngine(): RtcEngine & { destroy(): void } {
  const listeners = new Map<string, Set<RtcEvents[keyof RtcEvents]>>()
  /** To be on it is to be in the room. */
  let line: { send(message: ToRoom): void; close(): void } | undefined
  /** True from the first entry on, also while a broken line is dialled again. */
  let hasEntered = false
  let isDestroyed = false

  const emit: Emit = (event, ...told) =>
    tellAll((listeners.get(event) ?? []) as Iterable<(...what: typeof told) => void>, ...told)

  // `publish` uses `others`, which is set just below. That works because a capture calls back only
  // after a start or stop, never while it is being created.
  const own = createOwnDevices(emit, publish)
  const others = createOthers({
    emit,
    sourceOf: own.sourceOf,
    // Without a line a signal is dropped, not kept for later.
    send: (to, signal) => line?.send({ type: 'signal', to, signal }),
  })

  function publish() {
    line?.send({ type: 'publish', published: own.published() })
    others.refresh()
  }

  function onMessage(message: FromRoom) {
    switch (message.type) {
      case 'entered':
        return onEntered(message.others)
      case 'refused':
        return onRefused()
      case 'came':
        // Whoever was here first waits for the offer, so the newcomer gets `false` here, while
        // `onEntered` passes `true` for everyone already present.
        return others.add(message.userId, false)
      case 'left':
        return others.remove(message.userId, 'left')
      case 'publishes':
        return others.setPublished(message.userId, message.published)
      case 'signal':
        return others.receive(message.from, message.signal)
    }
  }

  function onEntered(present: Extract<FromRoom, { type: 'entered' }>['others']) {
    const isFirst = !hasEntered
    hasEntered = true
    publish()
    for (const { userId, published } of present) {
      others.add(userId, true)
      // Must follow `add`, since published states of unknown users are ignored. `add` begins with
      // both at false, so a camera that is already on is announced as a change.
      others.setPublished(userId, published)
    }
    // A lost line leaves `hasEntered` true, so entering again over it rebuilds the peers without a
    // second `onEnterRoom`.
    if (isFirst) emit('onEnterRoom', 1)
  }

  function onRefused() {
    // Read before `hangUp`, which sets it to false; otherwise being put out would look like a
    // failed entry.
    const wasIn = hasEntered
    hangUp()
    if (wasIn) emit('onError', { code: 'room', message: 'The server has put this user out of the room' })
    else emit('onEnterRoom', -1)
  }

  function enterRoom({ roomId, userId, userSig }: EnterParams) {
    // Checked before hanging up, so bad parameters leave the present room as it is.
    check(roomId > 0 && userId && userSig, 'room, user or signature')
    hangUp()
    line = openLine('rtc', userSig, {
      onOpen: () => line?.send({ type: 'enter', roomId, userId }),
      onData: onMessage,
      onLost: ({ isRefused }) => (isRefused ? onRefused() : others.loseAll()),
    })
  }

  function hangUp() {
    line?.close()
    line = undefined
    hasEntered = false
    others.loseAll()
  }

  function exitRoom() {
    // The order matters. Losing the others empties their views by way of the started ids, so these
    // may be forgotten only afterwards. With line and peers gone, the stops of the own devices
    // have nobody left to inform.
    hangUp()
    others.forgetViews()
    own.stopAll()
  }

  /** Whatever opens a line or a device. */
  const whileAlive =
    <Given extends unknown[]>(start: (...given: Given) => void) =>
    (...given: Given) => {
      if (isDestroyed) throw new ServiceError('destroyed', 'The engine has been destroyed')
      start(...given)
    }

  return {
    on: (event, fn) => void listeners.set(event, (listeners.get(event) ?? new Set()).add(fn)),
    off(event, fn) {
      if (event === '*') listeners.clear()
      else if (fn) listeners.get(event)?.delete(fn)
      else listeners.delete(event)
    },
    enterRoom: whileAlive(enterRoom),
    exitRoom,
    destroy() {
      isDestroyed = true
      // Cleared before leaving, so the events of the exit reach no listener.
      listeners.clear()
      exitRoom()
    },

    startLocalPreview: whileAlive((front, viewId) => {
      check(viewId, 'view id')
      own.startCamera(front, viewId)
    }),
    stopLocalPreview: own.camera.stop,
    switchCamera: own.turnCamera,
    startLocalAudio: whileAlive(own.startMicrophone),
    stopLocalAudio: own.microphone.stop,

    startRemoteView(userId, streamType, viewId) {
      check(userId && viewId, 'user or view id')
      checkStreamType(streamType)
      others.startView(userId, streamType, viewId)
    },
    stopRemoteView(userId, streamType) {
      checkStreamType(streamType)
      others.stopView(userId, streamType)
    },

    setVideoEncoderParam: own.setCameraEncoder,
    // A browser neither mirrors nor beautifies what it sends, and leaves the choice of speaker to the system.
    setVideoEncoderMirror() {},
    setAudioRoute() {},
    setBeautyLevel: (level) => check(Number.isInteger(level) && level >= 0 && level <= 9, 'beauty level'),
    setBeautyStyle() {},

    startScreenCapture: whileAlive((_, encoder) => own.startScreen(encoder)),
    stopScreenCapture: own.screen.stop,
    pauseScreenCapture() {
      // A disabled track stays in its lane and sends black frames, so the capture remains on and
      // no stop is reported.
      if (own.screen.track) own.screen.track.enabled = false
    },
  }
}
