import { checkUpdate } from '@/hooks/outside/check-update'
import { pages } from '@/shell'
import { wait } from '@/utils/wait'

/** Offers a newer app at once. Then looks again every 10 s, while the member has opened no page yet. */
export async function keepUpToDate() {
  checkUpdate(true).catch(() => undefined)
  let hasUpdate = false
  while (!hasUpdate && pages().length < 2) {
    await wait(10_000)
    hasUpdate = await checkUpdate().then(
      (latest) => latest.hasUpdate,
      () => false,
    )
  }
}
