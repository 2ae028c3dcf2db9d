import { createLogger } from '@/utils/log'
import { createQueue } from '@/utils/queue'
import type { Device, StreamType } from '../rtc-engine'
import type { PeerSignal } from './signals'

const log = createLogger('Rtc')

/** Every connection has a lane for each, in this order. They are agreed on once; switching only changes their tracks. */
const lanes: Device[] = ['microphone', 'camera', 'screen']

/** What a device of this browser gives. */
export interface Source {
  track: MediaStreamTrack | null
  kbps?: number
}

interface PeerOptions {
  /** Whoever comes later makes the offer, so two never cross. */
  isCaller: boolean
  sourceOf(device: Device): Source
  send(signal: PeerSignal): void
  onTrack(device: Device, track: MediaStreamTrack): void
}

/** The connection to one other browser in the room. */
export function createPeer({ isCaller, sourceOf, send, onTrack }: PeerOptions) {
  const connection = new RTCPeerConnection()
  const inTurn = createQueue()
  let wanted: StreamType[] = []

  const isClosed = () => connection.signalingState === 'closed'

  function step(run: () => Promise<void>) {
    inTurn(() => (isClosed() ? undefined : run())).catch((error) => isClosed() || log.warn(error))
  }

  async function describeSelf() {
    await connection.setLocalDescription()
    send({ description: connection.localDescription!.toJSON() })
  }

  async function takeDescription(description: RTCSessionDescriptionInit) {
    await connection.setRemoteDescription(description)
    if (description.type === 'offer') {
      connection.getTransceivers().forEach((lane) => (lane.direction = 'sendrecv'))
      await describeSelf()
    }
    await fillLanes()
  }

  /** Sound always goes; a picture only while the other side looks at it. */
  async function fillLanes() {
    if (!connection.currentRemoteDescription) return
    for (const [index, { sender }] of connection.getTransceivers().entries()) {
      const device = lanes[index]!
      const { track, kbps } = sourceOf(device)
      const goes = device === 'microphone' || wanted.includes(device)
      await sender.replaceTrack(goes ? track : null)
      if (goes && track && kbps) await limit(sender, kbps)
    }
  }

  connection.onicecandidate = ({ candidate }) => candidate && send({ candidate: candidate.toJSON() })
  connection.ontrack = ({ track, transceiver }) =>
    onTrack(lanes[connection.getTransceivers().indexOf(transceiver)]!, track)

  if (isCaller) {
    connection.onnegotiationneeded = () => step(describeSelf)
    // A phone that has changed its network has another address.
    connection.onconnectionstatechange = () => {
      if (connection.connectionState === 'failed') connection.restartIce()
    }
    lanes.forEach((device) => connection.addTransceiver(device === 'microphone' ? 'audio' : 'video'))
  }

  return {
    receive: (signal: PeerSignal) =>
      step(() => {
        if ('description' in signal) return takeDescription(signal.description)
        if ('candidate' in signal) return connection.addIceCandidate(signal.candidate)
        wanted = signal.wants
        return fillLanes()
      }),
    /** One of the own devices has changed. */
    refresh: () => step(fillLanes),
    close: () => connection.close(),
  }
}

function limit(sender: RTCRtpSender, kbps: number) {
  const parameters = sender.getParameters()
  parameters.encodings.forEach((encoding) => (encoding.maxBitrate = kbps * 1000))
  return sender.setParameters(parameters)
}
