import type { RoomPass } from '@/hooks/enter-room'
import type { TRTCService } from '../common/trtc-service'

/** Turns the engine's event into the outcome of an entry, one at a time and within a time. */
export class TRTCSession {
  state: 'ready' | 'entering' | 'normal' = 'ready'
  private stopWaiting = () => {}

  constructor(private trtc: Pick<TRTCService, 'engine' | 'enterRoom'>) {}

  /** Succeeds at once for somebody who is in already. */
  async enterRoom(pass: RoomPass, timeout = 3000) {
    if (this.state === 'normal') return
    if (this.state === 'entering') throw new Error('sate error')
    this.state = 'entering'
    try {
      const result = await this.resultOf(pass, timeout)
      if (result <= 0) throw new Error(String(result))
      this.state = 'normal'
    } catch (error) {
      this.state = 'ready'
      throw error
    }
  }

  /** An entry that is under way never settles, so nothing follows it. */
  destroy() {
    this.stopWaiting()
    this.state = 'ready'
  }

  private resultOf(pass: RoomPass, timeout: number) {
    const { engine, enterRoom } = this.trtc
    return new Promise<number>((resolve, reject) => {
      const timer = setTimeout(() => reject(new Error('timeout')), timeout)
      engine.on('onEnterRoom', resolve)
      this.stopWaiting = () => {
        clearTimeout(timer)
        engine.off('onEnterRoom', resolve)
      }
      enterRoom(pass)
    }).finally(this.stopWaiting)
  }
}
