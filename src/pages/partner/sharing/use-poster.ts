import { reactive, ref } from 'vue'
import { unavailable } from '@/client/errors'
import { noteFailure } from '@/hooks/asking/failures'
import { qr } from '@/platform/codes/qr'
import { localFiles, type LocalFile } from '@/platform/files'
import { drawPoster } from '@/platform/pictures/poster'
import { usePage } from '@/shell'
import { useAppStore } from '@/store'
import { codeLogo, type CodeView, type Poster } from './poster'

/** The member sees that it is being made for at least this many ms. */
const makingTime = 1000

/** Rejects unless every picture and code has arrived: half a poster must not go out. */
async function drawWhole(poster: Poster): Promise<LocalFile> {
  const codes: LocalFile[] = []
  async function drawCode({ text, left, top, size, logo = 0.2 }: CodeView) {
    const code = await qr.draw(text, { size: 250, logo: codeLogo(250 * logo) })
    codes.push(code)
    return { type: 'image', url: code.path, left, top, width: size, height: size } as const
  }

  try {
    const views = await Promise.all(
      poster.views.map((view) => (view.type === 'code' ? drawCode(view) : view)),
    )
    const { file, missing } = await drawPoster({ ...poster, views }, { quality: 1 })
    if (!missing.length) return file
    localFiles.remove(file.path)
    throw new Error(`The poster lacks ${missing.join(', ')}`)
  } finally {
    codes.forEach(({ path }) => localFiles.remove(path))
  }
}

/** Makes a page's poster on demand. `layOut` waits for what the poster needs, and gives nothing when that is missing. */
export function usePoster(layOut: () => Promise<Poster | undefined>) {
  const page = usePage()
  const store = useAppStore()
  const isMaking = ref(false)

  async function draw() {
    try {
      const poster = await layOut()
      // When the session has ended meanwhile, its codes name no partner.
      if (!poster || !store.userInfo.partner_id) return
      const file = await drawWhole(poster)
      page.onGone(() => localFiles.remove(file.path))
      return file
    } catch (error) {
      noteFailure(error)
    }
  }

  /**
   * Nothing when it couldn't be made whole. Without a session it rejects, which leads to the login. Never settles for a
   * member who has left the page.
   */
  async function make(): Promise<LocalFile | undefined> {
    if (!store.isLogin) throw unavailable('A poster names its partner')
    isMaking.value = true
    const [file] = await Promise.all([draw(), page.wait(makingTime)])
    isMaking.value = false
    return page.alive ? file : new Promise(() => {})
  }

  return reactive({ isMaking, make })
}
