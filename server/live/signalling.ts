/*
 * Keeps one seat per user on the rtc channel and passes messages between the seats of a room. A
 * user has to enter first; what they publish or signal without a seat is dropped. The seat holds
 * the line's send function, and the closing of that line gives the seat up.
 */
import type { FromRoom, Published, ToRoom } from '../../src/platform/live/browser/signals.ts'
import type { Studio } from '../core.ts'
import { socket, type Line } from '../socket.ts'
import { rooms } from './rooms.ts'

/** Somebody who is in a room right now. */
interface Seat {
  roomId: number
  userId: string
  published: Published
  tell(message: FromRoom): void
}

/** Introduces the browsers in a room to each other. Picture and sound then go between them, past this server. */
export function signalling(studio: Studio) {
  const { roleIn } = studio.use(rooms)
  /** By user: nobody is in two rooms at once. */
  const seats = new Map<string, Seat>()

  const beside = (own: Seat) =>
    [...seats.values()].filter((seat) => seat !== own && seat.roomId === own.roomId)
  const tellOthers = (own: Seat, message: FromRoom) => beside(own).forEach((seat) => seat.tell(message))

  function enter(roomId: number, userId: string, line: Line) {
    const before = seats.get(userId)
    // A second entry, perhaps from another tab, replaces the first: the old line hears a refusal,
    // and the others hear "left" before "came".
    if (before) {
      before.tell({ type: 'refused' })
      leave(before)
    }
    const seat: Seat = { roomId, userId, published: { audio: false, video: false }, tell: line.send }
    seats.set(userId, seat)
    line.onClose(() => leave(seat))
    tellOthers(seat, { type: 'came', userId })
    seat.tell({
      type: 'entered',
      others: beside(seat).map(({ userId, published }) => ({ userId, published })),
    })
  }

  function leave(seat: Seat) {
    // The line of a replaced seat may close later. Comparing the seat and not just the user keeps
    // the newer one in place.
    if (seats.get(seat.userId) !== seat) return
    seats.delete(seat.userId)
    tellOthers(seat, { type: 'left', userId: seat.userId })
  }

  studio.use(socket).channel('rtc', (data, from, line) => {
    const message = data as ToRoom
    const userId = String(from)
    const seat = seats.get(userId)

    if (message.type === 'enter') {
      // The role is found only after cloudroom/room/enter has put the user into the chat group,
      // and the name must match the line's own user.
      const mayEnter = message.userId === userId && roleIn(message.roomId, from)
      if (mayEnter) enter(Number(message.roomId), userId, line)
      else line.send({ type: 'refused' } satisfies FromRoom)
    } else if (seat && message.type === 'publish') {
      // Kept as well as told, because whoever enters later learns it from the list of others.
      seat.published = { audio: !!message.published.audio, video: !!message.published.video }
      tellOthers(seat, { type: 'publishes', userId, published: seat.published })
    } else if (seat && message.type === 'signal') {
      // Searched among the seats of the same room, so a signal to somebody elsewhere or already
      // gone reaches nobody, and the sender isn't told.
      const addressee = beside(seat).find((other) => other.userId === message.to)
      addressee?.tell({ type: 'signal', from: userId, signal: message.signal })
    }
  })
}
