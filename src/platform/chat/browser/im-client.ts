import { tellAll } from '@/shell/page/page'
import type { ImClient, ImEvent, ImListener } from '../client'
import { signedOut } from './signed-out'
import { plainCalls } from './wire'

function needsLogin(): never {
  throw signedOut()
}

const loadingCalls = [...plainCalls, 'login', 'logout', 'resendMessage', 'createGroup'] as const

/**
 * Chat over the web socket of the studio's own server. So that the app starts without it, only the listeners stand
 * here: the first call loads the operations, which then take the place of these.
 */
export function createImClient(): ImClient {
  let listeners: { event: ImEvent; fn: ImListener<never>; context?: object }[] = []
  let isLoaded = false

  function tell(event: ImEvent, data?: unknown) {
    const hearing = listeners.filter((one) => one.event === event)
    tellAll(hearing.map(({ fn, context }) => fn.bind(context, { data: data as never })))
  }

  const loadAndCall = (name: (typeof loadingCalls)[number]) => async (given: never) => {
    const { createCalls } = await import('./calls')
    if (!isLoaded) Object.assign(client, createCalls(tell))
    isLoaded = true
    return client[name](given)
  }
  const loaders = Object.fromEntries(loadingCalls.map((name) => [name, loadAndCall(name)]))

  const client: ImClient = {
    ...(loaders as Pick<ImClient, (typeof loadingCalls)[number]>),
    createTextMessage: needsLogin,
    createFaceMessage: needsLogin,
    createImageMessage: needsLogin,
    createVideoMessage: needsLogin,
    createAudioMessage: needsLogin,
    createCustomMessage: needsLogin,
    registerPlugin() {
      // This server takes files without help.
    },
    on(event, fn, context) {
      client.off(event, fn, context)
      listeners.push({ event, fn, context })
    },
    off(event, fn, context) {
      listeners = listeners.filter((one) => one.event !== event || one.fn !== fn || one.context !== context)
    },
  }
  return client
}
