// npm run package: builds the app for phones, and writes an Android and an iOS project around it into packages/.
import { installPackages } from '../install.js'

installPackages()
// Vite's runner would set it to development, and the packages would carry Vue's development build.
process.env.NODE_ENV = 'production'
const { runnerImport } = await import('vite')
await runnerImport('./scripts/package/pack.ts')
