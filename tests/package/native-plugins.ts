import { readdirSync, readFileSync } from 'node:fs'
import { folder } from './settings'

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

/** How a plug-in's native source names itself, and what of it the page may call. */
const sources = {
  android: {
    list: `${folder}/android/capacitor.settings.gradle`,
    files: /\.(java|kt)$/,
    name: /^@CapacitorPlugin(?:\((?:[^]*?\bname = "(\w+)")?)?[^]*?^(?:public )?class (\w+)/m,
    methods: /@PluginMethod(?:\(.*RETURN_(?<kind>\w+)\))?\s[^]*?(?:void|fun) (?<method>\w+)\(/g,
  },
  ios: {
    list: `${folder}/ios/App/Podfile`,
    files: /\.(swift|m)$/,
    name: /(?:\bjsName = |\bCAP_PLUGIN\(\w+, )"(\w+)"/,
    methods:
      /(?:(?:CAPPluginMethod|\.init)\(name: "|CAP_PLUGIN_METHOD\(|\.init\(#selector\()(?<method>\w+)(?:.*CAPPluginReturn(?<kind>\w+))?/g,
  },
}

/** What the page is told of the packed plug-ins. As on a phone, nothing that their native half lacks can be called. */
export function pluginHeaders(system: System): Header[] {
  const { list, files, name, methods } = sources[system]
  const packed = readFileSync(list, 'utf8').matchAll(/node_modules\/((?:@[\w-]+\/)?[\w-]+)/g)
  return [...new Set([...packed].map(([path]) => path))].flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' })
      .filter((file) => files.test(file) && !/tests?\//i.test(file))
      .flatMap((file) => {
        const source = readFileSync(`${folder}/${file}`, 'utf8')
        const [, given, className] = name.exec(source) ?? []
        const own = [...source.matchAll(methods)].map(({ groups }) => ({
          name: groups!.method!,
          rtype: groups!.kind?.toLowerCase() ?? 'promise',
        }))
        return given || className ? { name: (given ?? className)!, methods: [...shared, ...own] } : []
      }),
  )
}
