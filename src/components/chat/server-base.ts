import { onUnmounted } from 'vue'
import { $TUIKit, type ImEvent, type ImEvents } from '@/platform/chat/im'
import { useTimStore } from '@/store'

/** What stands between a page and the chat service: it follows the service's events for as long as the page lives. */
export abstract class TUIServerBase {
  protected readonly TUICore = $TUIKit
  readonly store = useTimStore()
  private readonly endings: (() => void)[] = []

  protected bindTIMEvent<Event extends ImEvent>(event: Event, handle: (data: ImEvents[Event]) => unknown) {
    const listener = ({ data }: { data: ImEvents[Event] }) => void handle.call(this, data)
    this.TUICore.on(event, listener)
    this.endings.push(() => this.TUICore.off(event, listener))
  }

  destroyed() {
    this.endings.splice(0).forEach((end) => end())
  }
}

/** Ties a server to the component that is being set up. */
export function useServer<Server extends TUIServerBase>(server: Server) {
  onUnmounted(() => server.destroyed())
  return server
}
