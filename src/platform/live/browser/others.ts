/*
 * Keeps one peer for each other member and brings the tracks that arrive together with the views
 * that were started. Tracks and views may come in either order: both end in `fillViews`, which
 * matches them by user and stream type. Started views are stored apart from the members, so they
 * outlast a lost connection and fill again when the member returns.
 */
import type { Device, RtcEvents, StreamType } from '../rtc-engine'
import { createPeer, type Source } from './peer'
import type { PeerSignal, Published } from './signals'
import { playSound } from './speaker'
import { views } from './views'

export type Emit = <Event extends keyof RtcEvents>(
  event: Event,
  ...told: Parameters<RtcEvents[Event]>
) => void

interface Other {
  peer: ReturnType<typeof createPeer>
  published: Published
  pictures: Partial<Record<StreamType, MediaStream>>
  stopSound?: () => void
}

interface Surroundings {
  emit: Emit
  sourceOf(device: Device): Source
  send(to: string, signal: PeerSignal): void
}

/** Everybody else in the room: the connection to each, what they publish, and where their pictures are shown. */
export function createOthers({ emit, sourceOf, send }: Surroundings) {
  const others = new Map<string, Other>()
  /** The ids of the views that are started, by user. A view may be started before its user is there. */
  const started = new Map<string, Map<StreamType, string>>()

  function add(userId: string, isCaller: boolean) {
    const peer = createPeer({
      isCaller,
      sourceOf,
      send: (signal) => send(userId, signal),
      onTrack: (device, track) => takeTrack(userId, device, track),
    })
    others.set(userId, { peer, published: { audio: false, video: false }, pictures: {} })
    // Needs the entry set above. Views started before this member came are made known to the new
    // peer, which would otherwise send no pictures.
    tellWishes(userId)
    emit('onRemoteUserEnterRoom', userId)
  }

  function takeTrack(userId: string, device: Device, track: MediaStreamTrack) {
    const other = others.get(userId)!
    if (device === 'microphone') {
      other.stopSound = playSound(track)
      return
    }
    other.pictures[device] = new MediaStream([track])
    // A remote track comes with its lane and is muted until media flows, so the first `unmute`
    // marks the first picture.
    track.addEventListener('unmute', () => emit('onFirstVideoFrame', { userId }), { once: true })
    fillViews(userId)
  }

  function remove(userId: string, reason: 'left' | 'lost') {
    const other = others.get(userId)
    if (!other) return
    other.peer.close()
    other.stopSound?.()
    // Deleted before `fillViews`, which then finds no picture and clears the views of this member.
    others.delete(userId)
    fillViews(userId)
    emit('onRemoteUserLeaveRoom', { userId, reason })
  }

  function setPublished(userId: string, now: Published) {
    const other = others.get(userId)
    if (!other) return
    const before = other.published
    other.published = now
    // Only differences are told: going from no audio and no video to audio alone emits just
    // `onUserAudioAvailable`.
    if (now.video !== before.video) emit('onUserVideoAvailable', { userId, available: now.video })
    if (now.audio !== before.audio) emit('onUserAudioAvailable', { userId, available: now.audio })
  }

  function fillViews(userId: string) {
    for (const [type, viewId] of started.get(userId) ?? []) {
      const stream = others.get(userId)?.pictures[type]
      if (stream) views.set(viewId, { stream })
      else views.delete(viewId)
    }
  }

  function tellWishes(userId: string) {
    // Sends the whole list each time, because the other side replaces its own with it: after
    // `camera` and `screen`, stopping the screen sends `camera` alone.
    if (others.has(userId)) send(userId, { wants: [...(started.get(userId)?.keys() ?? [])] })
  }

  function forgetView(userId: string, type: StreamType) {
    views.delete(started.get(userId)?.get(type) ?? '')
    started.get(userId)?.delete(type)
  }

  return {
    add,
    remove,
    setPublished,
    receive: (from: string, signal: PeerSignal) => others.get(from)?.peer.receive(signal),
    refresh: () => others.forEach(({ peer }) => peer.refresh()),
    // The keys are copied first, as `remove` deletes from the map.
    loseAll: () => [...others.keys()].forEach((userId) => remove(userId, 'lost')),
    forgetViews: () => started.clear(),
    startView(userId: string, type: StreamType, viewId: string) {
      // A stream type has one view per user, so starting it elsewhere first empties the former
      // view.
      forgetView(userId, type)
      started.set(userId, (started.get(userId) ?? new Map()).set(type, viewId))
      fillViews(userId)
      tellWishes(userId)
    },
    stopView(userId: string, type: StreamType) {
      forgetView(userId, type)
      tellWishes(userId)
    },
  }
}
