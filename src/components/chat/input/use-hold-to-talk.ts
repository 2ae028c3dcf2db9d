import { onUnmounted, ref } from 'vue'
import { localFiles, type LocalFile } from '@/platform/files'
import { recorder } from '@/platform/recorder'
import type { ServiceError } from '@/platform/service'
import { onHide, toast, usePage } from '@/shell'

/** In seconds. A recording that reaches the longest is sent by itself. */
const shortest = 1
const longest = 60
/** How far up the finger slides to give a recording up, in px. */
const cancelDistance = 60

/** Records while a finger is down, and sends when it lifts. */
export function useHoldToTalk(send: (recording: LocalFile) => void) {
  const page = usePage()
  const state = ref<'idle' | 'starting' | 'recording'>('idle')
  const willCancel = ref(false)
  let startY = 0
  let stopTimer = () => {}

  async function press(y: number) {
    if (state.value !== 'idle') return
    state.value = 'starting'
    startY = y
    try {
      await recorder.start()
      state.value = 'recording'
      stopTimer = page.after(longest * 1000, release)
    } catch (error) {
      const { code, message } = error as ServiceError
      if (code === 'cancel') return
      reset()
      toast(message)
    }
  }

  function slide(y: number) {
    if (state.value !== 'idle') willCancel.value = startY - y > cancelDistance
  }

  async function release() {
    if (state.value !== 'recording' || willCancel.value) return cancel()
    reset()
    const recording = await recorder.stop().catch(({ message }: ServiceError) => void toast(message))
    if (!recording) return
    if ((recording.duration ?? 0) >= shortest) return send(recording)
    localFiles.remove(recording.path)
    toast('说话时间太短')
  }

  function cancel() {
    if (state.value !== 'idle') recorder.cancel()
    reset()
  }

  function reset() {
    stopTimer()
    state.value = 'idle'
    willCancel.value = false
  }

  onHide(cancel)
  onUnmounted(cancel)
  return { state, willCancel, press, slide, release, cancel }
}
