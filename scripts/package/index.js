// npm run package: builds the app for phones, and writes an Android and an iOS project around it into packages/.
import { runnerImport } from 'vite'

await runnerImport('./scripts/package/pack.ts')
