import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/find-chromium.js'

const groundPort = 4170
const appPort = 4171

/** A server that runs already, for quick rounds while a page is being written. */
const running = process.env.JOURNEY_URL

/** Journeys run against the production build; what only the shell can show, against pages of the tests' own. */
export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  // Journeys spend much of their time waiting, for films and for the studio.
  workers: '75%',
  forbidOnly: !!process.env.CI,
  // A busy machine can cost a journey its time. One that needed its second try is still named, as flaky.
  retries: 1,
  reporter: 'line',
  timeout: 60_000,
  expect: { timeout: 15_000 },
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    launchOptions: { executablePath: findChromium() },
    // To record every journey would slow them all; `--trace on` does it for one that is being mended.
    trace: 'on-first-retry',
  },
  projects: [
    {
      name: 'ground',
      testDir: 'tests/ground',
      use: { baseURL: `${running ?? `http://localhost:${groundPort}/`}tests/ground/` },
    },
    { name: 'pack', testDir: 'tests/package', testMatch: 'pack.setup.ts' },
    { name: 'package', testDir: 'tests/package', dependencies: ['pack'] },
    { name: 'app', testDir: 'tests/journeys', use: { baseURL: running ?? `http://localhost:${appPort}/` } },
  ],
  webServer: running
    ? undefined
    : [
        {
          command: `npx vite --bypass-lock --port ${groundPort}`,
          port: groundPort,
        },
        {
          command: `npx vite build --bypass-lock && npx vite preview --bypass-lock --port ${appPort}`,
          port: appPort,
        },
      ],
})
