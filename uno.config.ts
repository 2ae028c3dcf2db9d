import { defineConfig, presetWind3, transformerVariantGroup } from 'unocss'

/** The looks of the app, said once: utility classes, style sheets and Vant's controls (scripts/vant-styles.ts) read these. */
const theme = {
  /** Fills buttons and marks. Too light to be read: as text, `accent` is `deep`. */
  accent: '#00CCC3',
  deep: '#007A74',
  'on-accent': '#04302E',
  tint: '#E4F8F6',
  ink: '#1B1E25',
  second: '#636D6D',
  /** Hints, and what is switched off: never what a member has to read. */
  faint: '#9BA5A5',
  /** Empty marks, dashed borders, pictures of nothing. */
  ghost: '#C5D0D0',
  line: '#EEF2F2',
  page: '#F7F9F9',
  /** The ground of settings, which are mostly white rows. */
  grey: '#F5F5F5',
  /** Money. */
  owed: '#FA1E32',
  danger: '#D0182A',
  'danger-tint': '#FFEEEF',
  warning: '#A85A00',
  'warning-tint': '#FFF4E5',
  success: '#137A3D',
  'success-tint': '#E6F7EC',
  info: '#1563C4',
  'info-tint': '#E9F2FE',
  vip: '#F4DDB0',
  'vip-ink': '#4A3B1E',
  night: '#2B2D33',
  star: '#FFB400',
  hot: '#FF8A5C',
  wechat: '#07C160',
}

export default defineConfig({
  // Icons are no utilities: each page brings its own, see scripts/page-icons.ts.
  presets: [presetWind3({ preflight: 'on-demand' })],
  transformers: [transformerVariantGroup()],
  // Older phones drop a gradient that names its colour space.
  postprocess({ entries }) {
    for (const entry of entries)
      if (typeof entry[1] === 'string') entry[1] = entry[1].replace(' in oklch', '')
  },
  theme: {
    colors: theme,
    textColor: { accent: theme.deep, bright: theme.accent },
    fontSize: {
      xs: ['12px', '18px'],
      sm: ['14px', '20px'],
      base: ['16px', '24px'],
      lg: ['18px', '26px'],
      xl: ['22px', '30px'],
    },
    borderRadius: { card: '12px' },
  },
  shortcuts: {
    card: 'bg-white rounded-card',
    gutter: 'px-4',
    row: 'flex items-center',
    press: 'active:opacity-60 transition-opacity',
    filled: 'bg-accent text-on-accent',
    /** The head of a page that has no picture. */
    wash: 'bg-[linear-gradient(#CDF3F0,transparent_260px)]',
    'deep-ground': 'text-white bg-[linear-gradient(120deg,var(--on-accent),var(--deep))]',
    'vip-ground': 'text-vip bg-[linear-gradient(100deg,#2B2D33,#50473A)]',
    'type-title': 'text-xl font-semibold',
    'type-section': 'text-base font-semibold',
    'type-caption': 'text-xs text-second',
    'type-figure': 'text-[28px] leading-9 font-semibold tabular-nums',
    btn: 'h-11 px-6 rounded-full text-base font-semibold whitespace-nowrap press disabled:opacity-50',
    'btn-main': 'btn filled',
    'btn-line': 'btn bg-white text-accent border border-solid border-accent',
    'btn-quiet': 'btn bg-white text-second border border-solid border-ghost',
    'btn-danger': 'btn bg-danger text-white',
    'btn-vip': 'btn bg-vip text-vip-ink',
  },
  // Rules come after shortcuts, and so win over the size and colours that a button has by itself.
  rules: [
    ['btn-small', { flex: 'none', height: '32px', padding: '0 16px', 'font-size': '14px' }],
    // Pale while its form is incomplete, yet readable: a tap still says what is missing.
    ['btn-unready', { 'background-color': theme.tint, color: theme.deep }],
  ],
  preflights: [
    {
      getCSS: () => `:root {
        ${Object.entries(theme)
          .map(([name, colour]) => `--${name}: ${colour};`)
          .join(' ')}
      }`,
    },
  ],
})
