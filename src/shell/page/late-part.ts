import { defineAsyncComponent, type Component } from 'vue'
import { toast } from '../notices'

/**
 * A part of a page whose code comes when it is first shown. A lost connection only delays it; otherwise its place
 * would stay empty, and the button that opens it dead, for as long as the page lives.
 */
export const latePart = <Part extends Component>(loader: () => Promise<{ default: Part }>): Part =>
  defineAsyncComponent({
    loader,
    onError(_error, retry, _fail, attempts) {
      if (attempts === 1) toast('网络不给力，请稍后再试')
      setTimeout(retry, Math.min(attempts, 10) * 1000)
    },
  })
