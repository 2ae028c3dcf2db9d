/*
 * Builds the web app, has Capacitor put an Android and an iOS project around it, then writes our
 * facts, settings and pictures into both. It all runs on import, and the order matters: Capacitor
 * reads the built pages and both configuration files, and the fitting edits projects that must
 * exist by then.
 */
import { existsSync, readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { build } from 'vite'
import { installChromium, run } from '../install.js'
import { realSettings } from '../settings.ts'
import { capacitorConfig, facts } from './facts.ts'
import { explainOldWebView } from './old-web-view.ts'
import { drawPictures } from './pictures.ts'
import { fitAndroid, fitIos } from './projects.ts'
import { folder, forget, renewValues } from './renew.ts'

const settings = realSettings()

await build({
  logLevel: 'warn',
  build: { outDir: `${folder}/www`, emptyOutDir: true },
  plugins: [
    {
      name: 'package-entry',
      transformIndexHtml: {
        order: 'pre',
        // The function goes into the page as its source text and is called there, so it can use
        // only its argument and the browser's globals.
        handler: (html) => ({
          html: html.replace('/src/main.ts', '/src/package/main.ts'),
          tags: [{ tag: 'script', children: `(${explainOldWebView})(${facts.android.oldestWebView})` }],
        }),
      },
    },
  ],
})

// Capacitor finds its plug-ins among the dependencies of the folder that it runs in.
const { dependencies, devDependencies } = JSON.parse(readFileSync('package.json', 'utf8'))
renewValues(`${folder}/package.json`, { name: 'lumora-packages', dependencies, devDependencies })
renewValues(`${folder}/capacitor.config.json`, capacitorConfig(settings))

const root = resolve('.')
/**
 * Absolute, since the working folder changes before it is used.
 */
const capacitor = resolve('node_modules/@capacitor/cli/bin/capacitor')
for (const system of ['android', 'ios']) {
  const project = `${folder}/${system}`
  const isNew = !existsSync(project)
  if (isNew) forget(project)
  // The other paths here count from the root, so each round must return there; a failed run ends
  // the whole process.
  process.chdir(folder)
  run(process.execPath, [capacitor, isNew ? 'add' : 'sync', system])
  process.chdir(root)
}

fitAndroid(`${folder}/android`, settings)
fitIos(`${folder}/ios`, settings)
installChromium()
await drawPictures(`${folder}/android/app/src/main/res`)
await drawPictures(`${folder}/ios/App/App/Assets.xcassets`)
console.log(`Open ${folder}/android in Android Studio, or ${folder}/ios/App in Xcode.`)
