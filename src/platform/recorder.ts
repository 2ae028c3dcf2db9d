import { localFiles, type LocalFile } from './files'
import { whileAsking } from './permissions'
import { service, ServiceError } from './service'

/** Records one voice at a time. */
export interface Recorder {
  /** Settles once it records, which may take the member's permission; rejects without a microphone. */
  start(): Promise<void>
  /** The recording, with its `duration`. */
  stop(): Promise<LocalFile>
  /** Throws the recording away. Also while `start` still waits, which then rejects with the code "cancel". */
  cancel(): void
}

/** Every phone plays the first; not every browser records it. */
const formats = ['audio/mp4;codecs=mp4a.40.2', 'audio/webm', 'audio/mp4']

let running: { tape: MediaRecorder; since: number } | undefined
let lastStart = 0

const release = (microphone: MediaStream) => microphone.getTracks().forEach((track) => track.stop())

export const recorder = service<Recorder>({
  async start() {
    recorder.cancel()
    const mine = lastStart
    const microphone = await whileAsking('android.permission.RECORD_AUDIO', () =>
      navigator.mediaDevices.getUserMedia({ audio: true }),
    ).catch(() => Promise.reject(new ServiceError('no-microphone', '无法使用麦克风，请检查录音权限')))
    try {
      if (mine !== lastStart) throw new ServiceError('cancel', '录音已取消')
      const tape = new MediaRecorder(microphone, {
        mimeType: formats.find((format) => MediaRecorder.isTypeSupported(format)),
      })
      tape.start()
      running = { tape, since: Date.now() }
    } catch (error) {
      release(microphone)
      throw error
    }
  },

  async stop() {
    if (running?.tape.state !== 'recording') {
      recorder.cancel()
      throw new ServiceError('no-recording', '录音已中断')
    }
    const { tape, since } = running
    const duration = (Date.now() - since) / 1000
    const recorded = new Promise<Blob>((resolve) => (tape.ondataavailable = ({ data }) => resolve(data)))
    recorder.cancel()
    const sound = await recorded
    const name = sound.type.includes('mp4') ? 'voice.m4a' : 'voice.webm'
    return localFiles.add(new File([sound], name, { type: sound.type }), { duration })
  },

  cancel() {
    lastStart++
    if (!running) return
    if (running.tape.state !== 'inactive') running.tape.stop()
    release(running.tape.stream)
    running = undefined
  },
})
