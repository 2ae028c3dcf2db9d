import { existsSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

interface Modules {
  getModuleInfo(id: string): { importedIds: readonly string[] } | null
}

/** Everything up to a usable home, and the few controls that most further pages are made of; with all they import. */
const start = [
  'start-up/open-app.ts',
  'pages/index/index.vue',
  'components/Answer.vue',
  'components/Avatar.vue',
  'components/BottomSheet.vue',
  'components/Chip.vue',
  'components/EmptyComment.vue',
  'components/LoginFirst.vue',
  'components/Section.vue',
  'components/SkeletonItem.vue',
  'components/Tag.vue',
  'components/bars/BottomBar.vue',
  'components/bars/NavBar.vue',
  'components/bars/bar.ts',
  'components/forms/ChoiceMark.vue',
  'components/trade/Price.vue',
  'hooks/account/use-sms-code.ts',
  'hooks/asking/use-busy.ts',
  'hooks/asking/use-countdown.ts',
  'shell/Popup.vue',
  'utils/ids.ts',
  'utils/text.ts',
]

/**
 * Small shared files that are needed together. A page that needs one of a group loads all of it, so what other pages
 * use by itself stays out; `npm run weigh` says what each page comes to.
 */
const together = {
  /** Studio classes and private ones. */
  classPayment: [
    'components/trade/ClassPayWays.vue',
    'components/trade/PayBar.vue',
    'hooks/trade/welfare-places.ts',
  ],
  payment: [
    'api/records/orders.ts',
    'components/trade/PayChoices.vue',
    'components/trade/QuotedPrice.vue',
    'components/trade/WechatOnly.vue',
    'hooks/trade/consume-cards.ts',
    'hooks/trade/apple-purchases.ts',
    'hooks/trade/doubts.ts',
    'hooks/trade/order-origin.ts',
    'hooks/trade/use-app-payment.ts',
    'hooks/trade/use-charge.ts',
    'hooks/trade/use-consume-code.ts',
    'hooks/trade/use-iap-payment.ts',
    'hooks/trade/use-quote.ts',
    'hooks/trade/use-result-page.ts',
    'platform/apple-iap.ts',
    'platform/payment.ts',
  ],
}

function source(file: string) {
  const path = fileURLToPath(new URL(`../src/${file}`, import.meta.url))
  if (!existsSync(path)) throw new Error(`scripts/chunks.ts names src/${file}, which is not there`)
  return path
}

function withImports(files: string[], modules: Modules) {
  const reached = new Set(files)
  // A set that grows is walked to its end.
  for (const id of reached) modules.getModuleInfo(id)?.importedIds.forEach((next) => reached.add(next))
  return reached
}

/** What is needed together travels in one file: fifty small ones take longer to start and pack worse. */
export function chunks(): Plugin {
  let atStart: Set<string> | undefined
  function startName(id: string, modules: Modules) {
    atStart ??= withImports(start.map(source), modules)
    return atStart.has(id) ? 'start' : null
  }

  const shared = Object.entries(together).map(([name, files]) => {
    const paths = files.map(source)
    // The ids of a file's script, style and icons all hold its path.
    const test = (id: string) => paths.some((path) => id.includes(path))
    return { name, test, includeDependenciesRecursively: false }
  })
  const groups = [{ name: startName, debugName: 'start' }, ...shared]

  return {
    name: 'chunks',
    apply: 'build',
    config: () => ({
      build: {
        rolldownOptions: {
          // Vant doesn't say that making a control does nothing else: a picker would bring tabs and swipes along.
          treeshake: { manualPureFunctions: ['defineComponent', 'withInstall', 'createNamespace'] },
          output: { codeSplitting: { groups } },
        },
      },
    }),
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        for (const file of Object.values(bundle)) {
          if (file.type !== 'chunk' || file.name !== 'start') continue
          // Chromium then compiles all of it while it arrives, not piece by piece while the member waits.
          file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
        }
      },
    },
  }
}
