/*
 * Stops a build for a real server whose settings are missing, malformed or still the demo's. A
 * table gives each setting a form; faultsOf holds values against it and returns one line per
 * fault, realSettings loads the values and ends the process if there are such lines, and the Vite
 * plugin calls that once the config is resolved.
 */
import { readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'
import { loadEnv, type Plugin } from 'vite'

interface Form {
  fits: RegExp
  /**
   * Ends the message about a fault, so it has to read well after a colon.
   */
  words: string
  /** No studio does without it. */
  isNeeded?: true
  /** What `.env` says fits any server. */
  isCommon?: true
}

/**
 * A setting with a bare form may be empty, but when filled must differ from the demo's.
 */
const form = (fits: RegExp, words: string): Form => ({ fits, words })
/**
 * Returns a copy, since forms are shared: address is needed for VITE_ICP_LOOKUP_URL and may be
 * empty for VITE_MAP_URL's neighbours such as VITE_CONSUMPTION_H5.
 */
const needed = (one: Form): Form => ({ ...one, isNeeded: true })
const common = (one: Form): Form => ({ ...one, isCommon: true })

const address = form(/^https:\/\/[^\s/]+(\/\S*)?$/, 'an https address')
const folder = form(/^https:\/\/[^\s/]+\/(\S*\/)?$/, 'an https address that ends in a slash')
const noFolder = form(/^https:\/\/[^\s/]+(\/\S*)?(?<!\/)$/, 'an https address that ends in no slash')
const wechatApp = form(/^wx[\da-f]{16}$/, '"wx" and 16 hexadecimal digits')
const miniProgram = form(/^gh_[\da-f]{12}$/, '"gh_" and 12 hexadecimal digits')
const client = form(/^\d+$/, 'a number')
const secret = form(/^[a-zA-Z\d]{40}$/, '40 letters and digits')
/**
 * Shared by two forms that differ in detail: my-app.studio fits only the iOS one, my_app.studio
 * only the Android one.
 */
const dotted = 'words with dots between them, such as cn.studio.app'
const key = form(/^[\da-f]{32}$/, '32 hexadecimal digits')
const path = form(/^[^\s/]\S*$/, 'a path without a slash before it')
/**
 * One character that isn't a space is enough; blanks alone don't count as filled.
 */
const text = form(/\S/, 'a text')

/** The settings of a build, which `.env` explains, and the form that a real server's have. */
const forms = {
  VITE_BASE_URL: needed(folder),
  VITE_OSS_PATH: needed(folder),
  VITE_CDN_PATH: needed(folder),
  VITE_PUBLISH_BASE_URL: noFolder,
  VITE_ENV: common(needed(form(/^\w+$/, 'a word, such as prod'))),

  VITE_CLIENT_ID: needed(client),
  VITE_CLIENT_SECRET: needed(secret),
  VITE_MINI_CLIENT_ID: client,
  VITE_MINI_CLIENT_SECRET: secret,

  VITE_WX_APP_ID: needed(wechatApp),
  VITE_APP_ID: wechatApp,
  VITE_MINI_PROGRAM_ORIGINAL_ID: miniProgram,
  VITE_MALL_APP_ID: wechatApp,
  VITE_MALL_ORIGINAL_ID: miniProgram,
  VITE_CORP_ID: form(/^ww[\da-f]{16}$/, '"ww" and 16 hexadecimal digits'),
  VITE_CUSTOMER_SERVICE_CHAT_URL: address,

  VITE_ANDROID_PACKAGE_NAME: needed(form(/^[a-zA-Z]\w*(\.[a-zA-Z]\w*)+$/, dotted)),
  VITE_IOS_PACKAGE_NAME: needed(form(/^[a-zA-Z\d-]+(\.[a-zA-Z\d-]+)+$/, dotted)),

  VITE_IM_SDK_APP_ID: form(/^\d{10}$/, 'a number of ten digits'),
  VITE_IM_USER_SIG_PATH: common(path),
  VITE_IM_GROUPS: form(
    /^[^\s,]+(,[^\s,]+){4}$/,
    'five group ids with commas between them, in a file in quotes for the sake of their "#"',
  ),
  VITE_CUSTOMER_USER_ID: form(/^C2C\S+$/, '"C2C" and a user id'),
  VITE_IM_GROUP_AVATAR: address,

  VITE_MAP_URL: needed(folder),
  VITE_MAP_KEY: needed(key),
  VITE_POLICY_HOST: needed(folder),
  VITE_ICP_NUMBER: text,
  VITE_ICP_LOOKUP_URL: common(needed(address)),
  VITE_INVOICE_COMPANY: text,
  VITE_INVOICE_TAX_NUMBER: text,

  VITE_SLOGAN: common(needed(text)),
  VITE_OFFICIAL_ACCOUNT_QR: path,
  VITE_OFFICIAL_ACCOUNT_BACKGROUND: path,

  VITE_CONSUMPTION_H5: address,
  VITE_WELFARE_H5: address,
  VITE_VIDEO_AUTH_H5: address,
  VITE_PROMOTION_H5: address,
  VITE_PARTNER_H5: address,
  VITE_OWN_HOSTS: form(
    /^https:\/\/[^\s/,]+(,https:\/\/[^\s/,]+)*$/,
    'https addresses of hosts, with commas between them',
  ),
  VITE_H5_SITE: address,

  PACKAGE_LINK_HOST: form(/^[a-z\d-]+(\.[a-z\d-]+)+$/, 'a host, without "https://"'),
  PACKAGE_MAP_KEY_ANDROID: key,
  PACKAGE_MAP_KEY_IOS: key,
  PACKAGE_STATISTICS_KEY_ANDROID: text,
  PACKAGE_STATISTICS_KEY_IOS: text,
} satisfies Record<string, Form>

/**
 * The table is checked with satisfies, not annotated, so this stays a union of its names and
 * doesn't widen to string.
 */
export type Setting = keyof typeof forms

type Settings = Partial<Record<string, string>>

/** What keeps these settings from a real server, in words for whoever builds. No values: some are secret. */
export function faultsOf(settings: Settings, demo: Settings, prefixes: string[]): string[] {
  // An empty prefix asks for every setting. The faults come in the order of the table.
  const asked = Object.entries<Form>(forms).filter(([name]) => prefixes.some((one) => name.startsWith(one)))
  return asked.flatMap(([name, { fits, words, isNeeded, isCommon }]) => {
    const value = settings[name]
    // Unset and empty are the same here. This comes before the comparison with the demo, so a
    // setting that is empty in both is no demo value.
    if (!value) return isNeeded ? `${name} is missing: ${words}` : []
    // Wins over the form: a demo value that is malformed too is reported as the demo's.
    const isDemo = value === demo[name] && !isCommon
    if (fits.test(value) && !isDemo) return []
    return `${name} is ${isDemo ? "still the demo's" : 'malformed'}: ${words}${isNeeded ? '' : ', or empty'}`
  })
}

/** The settings of a build for a real server. Unless all are that server's it ends here, and names those that aren't. */
export function realSettings(mode = 'production', folder = '.', prefixes = ['VITE_', 'PACKAGE_']) {
  // Vite reads .env as well, beneath the files of the mode and the environment. What nobody has
  // set therefore arrives with the demo's value, and is found by comparing it with .env alone.
  const settings = loadEnv(mode, folder, prefixes)
  // The same prefixes as above, or settings that were never loaded would be reported as missing.
  const faults = faultsOf(settings, parseEnv(readFileSync(`${folder}/.env`, 'utf8')), prefixes)
  if (!faults.length) return settings
  console.error(`A build for a real server needs that server's settings, in .env.${mode}.local or in the environment.
What the studio doesn't use may be set empty. See .env for what each one is.

  ${faults.join('\n  ')}`)
  process.exit(1)
}

export const checkSettings = (): Plugin => ({
  name: 'check-settings',
  apply: 'build',
  configResolved({ mode, envDir, env }) {
    // Without a VITE_BASE_URL nothing is checked. The PACKAGE_ settings are left out, so a build
    // of the app alone doesn't ask for them.
    if (env.VITE_BASE_URL && envDir) realSettings(mode, envDir, ['VITE_'])
  },
})
