import { effectScope, watch } from 'vue'
import { appConfig } from '@/config/app'
import { networkType } from '@/shell/http'

export type Socket = Pick<WebSocket, 'send' | 'close' | 'onopen' | 'onmessage' | 'onclose'>

let connect = (url: URL): Socket => new WebSocket(url)

/** Tests hand in a server in memory. Returns a function that puts the old one back. */
export function replaceSocket(next: typeof connect) {
  const before = connect
  connect = next
  return () => void (connect = before)
}

interface LineEvents<Data> {
  /** At first, and again after each loss. */
  onOpen(): void
  onData(data: Data): void
  /** The line comes back by itself, unless the server has refused the signature. */
  onLost?(loss: { isRefused: boolean }): void
}

/** How the server closes a line whose signature it doesn't know. */
const refused = 4401
/** The pause before each further try, in ms. */
const pauses = [200, 500, 1000, 2000, 5000]

/** One channel of the local server's web socket, kept open until `close`. */
export function openLine<Data>(channel: string, userSig: string, events: LineEvents<Data>) {
  const url = new URL('socket', appConfig.baseUrl.replace(/^http/, 'ws'))
  url.searchParams.set('token', userSig)

  let socket: Socket | undefined
  let isOpen = false
  let tries = 0
  let nextTry: ReturnType<typeof setTimeout> | undefined

  function dial() {
    socket = connect(url)
    socket.onopen = () => {
      isOpen = true
      events.onOpen()
    }
    socket.onmessage = ({ data: text }) => {
      tries = 0
      const arrival = JSON.parse(text) as { channel: string; data: Data }
      if (arrival.channel === channel) events.onData(arrival.data)
    }
    socket.onclose = ({ code }) => {
      if (code !== refused) return redial()
      close()
      events.onLost?.({ isRefused: true })
    }
  }

  function hangUp() {
    clearTimeout(nextTry)
    isOpen = false
    if (!socket) return
    socket.onopen = socket.onmessage = socket.onclose = null
    socket.close()
    socket = undefined
  }

  function redial() {
    const wasOpen = isOpen
    hangUp()
    if (networkType() !== 'none') nextTry = setTimeout(dial, pauses[tries++] ?? pauses.at(-1))
    if (wasOpen) events.onLost?.({ isRefused: false })
  }

  function close() {
    scope.stop()
    hangUp()
  }

  // A scope of its own: the line outlives the page that happened to open it.
  const scope = effectScope(true)
  scope.run(() =>
    watch(networkType, () => {
      tries = 0
      redial()
    }),
  )
  if (networkType() !== 'none') dial()

  return {
    /** False while the line is down: nothing is kept for later. */
    send(data: unknown) {
      if (isOpen) socket?.send(JSON.stringify({ channel, data }))
      return isOpen
    },
    /** For a line that seems open but carries nothing any more. */
    redial,
    close,
  }
}
