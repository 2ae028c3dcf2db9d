/** Settings that come with the build. `.env` names them all. */
interface ImportMetaEnv {
  readonly [setting: `VITE_${string}`]: string
}
