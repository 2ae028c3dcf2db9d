import { existsSync, readFileSync } from 'node:fs'
import { build } from 'vite'
import { installChromium, run } from '../install.js'
import { realSettings } from '../settings.ts'
import { capacitorConfig } from './facts.ts'
import { drawPictures } from './pictures.ts'
import { fitAndroid, fitIos } from './projects.ts'
import { forget, renewValues } from './renew.ts'

const settings = realSettings()

await build({
  logLevel: 'warn',
  build: { outDir: 'packages/www', emptyOutDir: true },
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
renewValues('packages/package.json', { name: 'lumora-packages', dependencies, devDependencies })
renewValues('packages/capacitor.config.json', capacitorConfig(settings))

for (const system of ['android', 'ios']) {
  const project = `packages/${system}`
  const isNew = !existsSync(project)
  if (isNew) forget(project)
  process.chdir('packages')
  run(process.execPath, ['../node_modules/@capacitor/cli/bin/capacitor', isNew ? 'add' : 'sync', system])
  process.chdir('..')
}

fitAndroid('packages/android', settings)
fitIos('packages/ios', settings)
installChromium()
await drawPictures('packages/android/app/src/main/res')
await drawPictures('packages/ios/App/App/Assets.xcassets')
console.log('Open packages/android in Android Studio, or packages/ios/App in Xcode.')
