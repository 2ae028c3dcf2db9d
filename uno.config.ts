import { defineConfig, presetIcons, presetWind3, transformerVariantGroup } from 'unocss'

/** The looks of the app, said once: utility classes, style sheets and Vant's controls (scripts/vant-styles.ts) read these. */
const theme = {
  accent: '#00CCC3',
  ink: '#1B1E25',
  second: '#6B7575',
  faint: '#9BA5A5',
  line: '#EEF2F2',
  page: '#F7F9F9',
  owed: '#FA1E32',
}

/** What Vant's controls call their icons, and ours for them. */
const vantIcons = {
  arrow: 'caret-right',
  'arrow-left': 'caret-left',
  'arrow-up': 'caret-up',
  'arrow-down': 'caret-down',
  clear: 'x-circle-fill',
  close: 'x-circle-fill',
  cross: 'x',
  photo: 'image',
  'photo-fail': 'image-broken',
  search: 'magnifying-glass',
  star: 'star-fill',
  'star-o': 'star',
  success: 'check',
  'volume-o': 'speaker-high',
}

export default defineConfig({
  // Each page brings its own: see scripts/page-icons.ts.
  blocklist: [/^i-ph-/],
  presets: [
    presetWind3({ preflight: 'on-demand' }),
    presetIcons({ extraProperties: { display: 'inline-block', 'vertical-align': 'middle' } }),
  ],
  transformers: [transformerVariantGroup()],
  theme: {
    colors: theme,
    fontSize: {
      xs: ['12px', '18px'],
      sm: ['14px', '20px'],
      base: ['16px', '24px'],
      lg: ['18px', '26px'],
      xl: ['22px', '30px'],
    },
    borderRadius: { card: '12px' },
  },
  safelist: Object.keys(vantIcons).map((name) => `van-icon-${name}`),
  shortcuts: {
    ...Object.fromEntries(
      Object.entries(vantIcons).map(([name, icon]) => [
        `van-icon-${name}`,
        `before:(content-empty i-ph-${icon})`,
      ]),
    ),
    card: 'bg-white rounded-card',
    gutter: 'px-4',
    row: 'flex items-center',
    press: 'active:opacity-60 transition-opacity',
    'btn-main': 'h-11 px-6 rounded-full bg-accent text-white text-base border-0 press disabled:opacity-50',
    'btn-line':
      'h-11 px-6 rounded-full bg-white text-accent text-base border border-solid border-accent press disabled:opacity-50',
  },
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
