// npm run package: builds the app for phones, and writes an Android and an iOS project around it into packages/.
import { runnerImport } from 'vite'

// The runner would set it to development, and the packages would carry Vue's development build.
process.env.NODE_ENV = 'production'

await runnerImport('./scripts/package/pack.ts')
