// npm run package: builds the app for phones, and writes an Android and an iOS project around it into packages/.
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { build, loadEnv, runnerImport } from 'vite'
import { installChromium, run } from '../install.js'
import { drawPictures } from './pictures.js'

const { capacitorConfig } = (await runnerImport('./scripts/package/facts.ts')).module
const { fitAndroid, fitIos } = (await runnerImport('./scripts/package/projects.ts')).module

const settings = loadEnv('production', '.', ['VITE_', 'PACKAGE_'])
if (!settings.VITE_BASE_URL) {
  console.error('A package has no studio beside it: name the server in VITE_BASE_URL (see .env).')
  process.exit(1)
}

rmSync('packages', { recursive: true, force: true })
mkdirSync('packages')
await build({
  logLevel: 'warn',
  build: { outDir: 'packages/www' },
  plugins: [
    {
      name: 'package-entry',
      transformIndexHtml: {
        order: 'pre',
        handler: (html) => html.replace('/src/main.ts', '/src/package/main.ts'),
      },
    },
  ],
})

// Capacitor finds its plug-ins among the dependencies of the folder that it runs in.
const { dependencies, devDependencies } = JSON.parse(readFileSync('package.json', 'utf8'))
const own = Object.entries({ ...dependencies, ...devDependencies }).filter(([name]) =>
  name.includes('capacitor'),
)
writeFileSync(
  'packages/package.json',
  JSON.stringify({ name: 'lumora-packages', dependencies: Object.fromEntries(own) }),
)
writeFileSync('packages/capacitor.config.json', JSON.stringify(capacitorConfig(settings), null, 2))

process.chdir('packages')
const capacitor = '../node_modules/@capacitor/cli/bin/capacitor'
for (const system of ['android', 'ios']) run(process.execPath, [capacitor, 'add', system])
process.chdir('..')

fitAndroid('packages/android', settings)
fitIos('packages/ios', settings)
installChromium()
await drawPictures('packages/android/app/src/main/res', 'packages/ios/App/App/Assets.xcassets')
console.log('Open packages/android in Android Studio, or packages/ios/App in Xcode.')
