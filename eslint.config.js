/*
 * Builds the list of settings that ESLint works through, with one rule of its own beside those of
 * the plug-ins. That rule turns the importing file and the imported one into paths beneath `src`,
 * ranks their first folders by `layers`, and reports an import that climbs. Files outside `src`,
 * or in a folder that `layers` lacks, go unchecked.
 */
import { relative, resolve, sep } from 'node:path'
import prettier from 'eslint-config-prettier'
import compat from 'eslint-plugin-compat'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

const root = import.meta.dirname

/** Lower layers first: a file imports from its own layer and from those before it. */
const layers = [
  ['utils', 'config'],
  ['shell'],
  ['platform'],
  ['client', 'store'],
  ['ums'],
  ['api'],
  ['hooks', 'components'],
  ['pages'],
  ['start-up'],
  ['main', 'package'],
]
/**
 * Gives -1 for a folder that no layer names; as a target it ranks lowest, so importing from it
 * passes.
 */
const rank = (folder) => layers.findIndex((layer) => layer.includes(folder))

const oneWayImports = {
  create(context) {
    // `src/pages/course/index.vue` gives `pages`, `course`, `index.vue`; a file outside `src`
    // gives `..` first, which `check` looks for.
    const parts = (file) => relative(resolve(root, 'src'), file).split(sep)
    const own = parts(context.filename)
    function check(node) {
      // An `export { x }` without `from` has no source, and a computed `import()` no string value.
      // Packages by name are left alone too.
      const name = node.source?.value
      if (typeof name !== 'string' || !/^(@\/|\.)/.test(name)) return
      // The `..` takes off the importing file's own name: `./b` in `src/api/a.ts` becomes
      // `src/api/b`.
      const file = name.startsWith('@/')
        ? resolve(root, 'src', name.slice(2))
        : resolve(context.filename, '..', name)
      const target = parts(file)
      if (own[0] === '..' || rank(own[0]) < 0) return
      // `api` is 5 and `pages` 7, so the first may not import the second. Equal ranks pass:
      // `hooks` and `components` may use each other.
      if (rank(target[0]) > rank(own[0])) {
        context.report({
          node,
          message: `${own[0]} may not import from ${target[0]}, which stands above it.`,
        })
      } else if (own[0] === 'pages' && target[0] === 'pages' && own[1] !== target[1]) {
        context.report({ node, message: 'What two areas need belongs to components, hooks or utils.' })
      }
    }
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    }
  },
}

/**
 * Matched by name alone, whatever the object: a method of the app's own called `groupBy` would be
 * reported too.
 */
const tooNew = [
  'toSorted',
  'toReversed',
  'toSpliced',
  'roundRect',
  'withResolvers',
  'groupBy',
  'requestSubmit',
  'canParse',
]

/**
 * Where several entries match a file, the later wins: so `no-console` is lifted near the end, and
 * prettier comes last to switch off rules on layout.
 */
export default ts.config(
  { ignores: ['dist', 'node_modules', 'test-results', 'shots', 'packages', 'public'] },
  ...ts.configs.recommended,
  ...vue.configs['flat/recommended'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
  },
  {
    plugins: { app: { rules: { 'one-way-imports': oneWayImports } } },
    rules: {
      'app/one-way-imports': 'error',
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/no-v-html': 'error',
      'vue/no-restricted-html-elements': [
        'error',
        {
          element: ['van-popup', 'van-action-sheet', 'van-share-sheet', 'van-dialog', 'van-popover'],
          message: 'It would open outside its page: use Popup or BottomSheet.',
        },
      ],
      '@typescript-eslint/no-explicit-any': 'error',
      'no-console': 'error',
      'no-nested-ternary': 'error',
      eqeqeq: ['error', 'smart'],
      'no-restricted-syntax': [
        'error',
        {
          selector:
            'VariableDeclarator[id.type="ObjectPattern"] > CallExpression[callee.name=/^use(PagedList|Latest|Countdown|Poll)$/]',
          message: 'Taken apart, it no longer follows its changes: keep it whole, as `list.items`.',
        },
      ],
    },
  },
  {
    files: ['src/**'],
    ignores: ['**/*.test.ts'],
    plugins: { compat },
    rules: {
      'compat/compat': 'error',
      // What the plug-in can't see: methods of instances.
      'no-restricted-properties': [
        'error',
        ...tooNew.map((property) => ({ property, message: 'iOS 15.5 or Chrome 102 lacks it.' })),
      ],
    },
    settings: {
      lintAllEsApis: true,
      // Called with `?.`, and done without where they are missing.
      polyfills: [
        'navigator.vibrate',
        'navigator.setAppBadge',
        'navigator.permissions',
        'navigator.wakeLock',
        'screen.orientation',
      ],
    },
  },
  { files: ['scripts/**', 'server/**', 'tests/**'], rules: { 'no-console': 'off' } },
  prettier,
)
