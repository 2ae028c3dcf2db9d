/*
 * Drives a capture through crossing starts and stops. A fake device holds its stream back until
 * `allow`, so each test picks the order in which permission questions are answered and then looks
 * at the tracks and listeners.
 */
import { expect, test, vi } from 'vitest'
import { createCapture } from './capture'

/** A device whose permission question stays open until `allow`. */
function slowDevice() {
  const track = Object.assign(new EventTarget(), { stop: vi.fn() })
  let allow = () => {}
  const stream = new Promise<MediaStream>(
    (done) => (allow = () => done({ getTracks: () => [track] } as never)),
  )
  return { track, open: () => stream, allow }
}

const listeners = () => ({ onChange: vi.fn(), onFail: vi.fn() })

test('a camera that is allowed after its stop never runs', async () => {
  const told = listeners()
  const camera = createCapture(told)
  const device = slowDevice()
  const starting = camera.start(device.open)
  // This stop raises the capture's turn, so the start that resumes after `allow` finds itself
  // outdated and ends its track without telling anybody.
  camera.stop()
  device.allow()
  await starting
  expect(device.track.stop).toHaveBeenCalled()
  expect(told.onChange).not.toHaveBeenCalled()
})

test('of two starts the later holds, whichever is answered first, until its device is taken away', async () => {
  const told = listeners()
  const camera = createCapture(told)
  const [front, back] = [slowDevice(), slowDevice()]
  const starts = [camera.start(front.open), camera.start(back.open)]
  back.allow()
  front.allow()
  await Promise.all(starts)
  expect(camera.track).toBe(back.track)
  expect(front.track.stop).toHaveBeenCalled()

  // Calling `stop` on a track fires no `ended`; the event stands for a device lost from outside.
  back.track.dispatchEvent(new Event('ended'))
  expect(camera.isOn).toBe(false)
  expect(told.onFail).toHaveBeenCalledOnce()
})
