/** The settings that come with the build. `.env` tells what each is. */
type BuildSetting = Extract<import('../scripts/settings').Setting, `VITE_${string}`>
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
interface ImportMetaEnv extends Readonly<Record<BuildSetting, string>> {}

/** For each area of the pages, the table of its files: see scripts/page-tables.ts. */
declare module 'virtual:pages' {
  const areas: Record<string, () => Promise<{ default: import('@/shell/navigation/page-loading').PageFiles }>>
  export default areas
}
