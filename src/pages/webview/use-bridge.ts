import { openMiniProgram } from '@/hooks/outside/open-mini-program'
import { openAddress, storage } from '@/shell'
import { useCardPayment } from './use-card-payment'
import { useIdentity } from './use-identity'

interface Message {
  action?: unknown
  /** Fields or a text, whichever the action takes. */
  value?: unknown
  path?: unknown
}

/** What a web page of the studio may ask of the app. `call` reaches a function that the page has defined. */
export function useBridge(call: (name: string, argument: object) => void) {
  const answerIdentity = useIdentity((identity) => call('onGetToken', identity))
  const pay = useCardPayment((failure) => call('paymentNotice', failure))

  function answer({ action, value, path }: Message) {
    const fields = (typeof value === 'object' ? value : null) as Record<string, unknown> | null
    switch (action) {
      case 'token':
        return answerIdentity({ jump: fields?.jump, autoLogin: fields?.autoLogin === true })
      case 'cardPayment':
        return fields && pay(fields)
      case 'openMiniProgram':
        return fields?.path && openMiniProgram(String(fields.path))
      case 'navigate':
        return path && openAddress(String(path))
      case 'groupId':
        return fields?.city_id && storage.set('city_id', fields.city_id)
      case 'saveStorage':
        return fields?.card_device_id && storage.set('lumora_card_device_id', fields.card_device_id)
      case 'card_token':
        return value && storage.set('card_token', value)
    }
  }

  /** Messages come as a list, of which only the first counts. */
  function hear(list: unknown) {
    const [first] = Array.isArray(list) ? list : []
    if (typeof first === 'object' && first) void answer(first)
  }
  return hear
}
