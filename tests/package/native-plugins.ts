import { readdirSync, readFileSync } from 'node:fs'

export type System = 'android' | 'ios'

interface Header {
  name: string
  methods: { name: string; rtype?: string }[]
}

/** Every plug-in has these. */
const shared = [
  { name: 'addListener' },
  { name: 'removeListener' },
  ...['removeAllListeners', 'checkPermissions', 'requestPermissions'].map((name) => ({
    name,
    rtype: 'promise',
  })),
]

/** How a plug-in's native source names itself and what the page may call. */
const readers: Record<System, { files: RegExp; read: (source: string) => Header | undefined }> = {
  android: {
    files: /\.(java|kt)$/,
    read(source) {
      const [, given, className] =
        /^@CapacitorPlugin(?:\((?:[^]*?\bname = "(\w+)")?)?[^]*?^(?:public )?class (\w+)/m.exec(source) ?? []
      if (!className) return undefined
      const methods = source.matchAll(/@PluginMethod(?:\(.*RETURN_(\w+)\))?\s[^]*?(?:void|fun) (\w+)\(/g)
      return header(given ?? className, methods)
    },
  },
  ios: {
    files: /Sources.*\.swift$|Plugins?\/[^/]*\.(swift|m)$/,
    read(source) {
      const [, name] = /(?:\bjsName = |\bCAP_PLUGIN\(\w+, )"(\w+)"/.exec(source) ?? []
      const methods = source.matchAll(
        /(?=(?:\bCAPPluginMethod\(|\bCAP_PLUGIN_METHOD\()[^)]*CAPPluginReturn(\w+))\w+\((?:name: )?"?(\w+)/g,
      )
      return name ? header(name, methods) : undefined
    },
  },
}

const header = (name: string, methods: Iterable<RegExpMatchArray>): Header => ({
  name,
  methods: [
    ...shared,
    ...[...methods].map(([, kind = 'promise', method]) => ({ name: method!, rtype: kind.toLowerCase() })),
  ],
})

/** What the page is told of the packed plug-ins. As on a phone, nothing that their native half lacks can be called. */
export function pluginHeaders(system: System): Header[] {
  const { files, read } = readers[system]
  const list = readFileSync('packages/android/app/src/main/assets/capacitor.plugins.json', 'utf8')
  const packed = (JSON.parse(list) as { pkg: string }[]).map(({ pkg }) => pkg)
  return [`@capacitor/${system}`, ...packed].flatMap((name) => {
    const folder = `node_modules/${name}`
    return readdirSync(folder, { recursive: true, encoding: 'utf8' })
      .filter((file) => files.test(file) && !/tests?\//i.test(file))
      .flatMap((file) => read(readFileSync(`${folder}/${file}`, 'utf8')) ?? [])
  })
}
