const { defineConfig } = require('eslint/config');
const expo = require('eslint-config-expo/flat');
const prettier = require('eslint-config-prettier');

/** Known to TypeScript, Node and browsers, but not to every version of Android's JavaScript engine. */
const NOT_ON_ANDROID = [
  ...['toSorted', 'toReversed', 'toSpliced', 'groupBy', 'fromAsync', 'withResolvers'],
  ...['PluralRules', 'RelativeTimeFormat', 'ListFormat', 'DisplayNames', 'Segmenter'],
].map((property) => ({ property, message: "Android's JavaScript engine may lack it." }));

/** Folders of files have an owner, who takes them along. */
const OWNERLESS = ['documents', 'cache'].map((property) => ({
  object: 'files',
  property,
  message: 'Give the folder an owner in core/tools/owners.ts, and find it with folder().',
}));

const PHONE = {
  name: 'react-native',
  importNames: ['Alert', 'Platform', 'I18nManager', 'RefreshControl', 'Linking'],
  message: 'These do nothing in the browser form or ask for the platform: use core/ui or platform.',
};
const ROUTER = {
  name: 'expo-router',
  importNames: ['router', 'useRouter', 'Redirect', 'Link'],
  message: 'These open a second set of tabs from a page above them: use core/ui/router.',
};

const FETCH = {
  name: 'fetch',
  message: 'Use core/client, whose calls say what happens when they arrive twice.',
};

const FIELDS = {
  selector: ':matches(ObjectExpression > SpreadElement, JSXSpreadAttribute) > ObjectExpression',
  message: 'Write the fields themselves: of what is spread, nobody checks whether a field exists.',
};

/** In a component or a hook: `const held = waiting`, or `waiting!`. */
const IN_COMPILED = ':matches(:function, VariableDeclarator)[id.name=/^(use)?[A-Z]/]';
const COPY = `${IN_COMPILED} VariableDeclarator[id.type="Identifier"]`;
const COPIED = `${COPY} > Identifier.init, ${COPY} > TSNonNullExpression.init > Identifier`;

/**
 * The React Compiler reads a module's variable where its copy is used. With `waiting = null` between the
 * two, nothing is left in `held`.
 */
const noCopies = {
  create: ({ sourceCode, report }) => ({
    [COPIED](node) {
      const { references } = sourceCode.getScope(node);
      const copied = references.find(({ identifier }) => identifier === node).resolved;
      const changes = copied?.references.some((one) => one.isWrite() && !one.init);
      if (copied?.scope.type === 'module' && changes)
        report({ node, message: 'Copy it in a function outside: here the copy changes along.' });
    },
  }),
};

/** These rules read the whole project, which takes too long for a check of a few files. */
const KNOWS_TYPES = !process.env.LINT_WITHOUT_TYPES;

module.exports = defineConfig([
  { ignores: ['node_modules', 'build', 'android', 'public/vendor', '.expo'] },
  expo,
  prettier,
  { rules: { 'no-restricted-syntax': ['error', FIELDS] } },
  { plugins: { own: { rules: { 'no-copies': noCopies } } }, rules: { 'own/no-copies': 'error' } },
  {
    files: ['**/*.{ts,tsx}'],
    rules: {
      'no-restricted-imports': ['error', { paths: [PHONE] }],
      // The types tell that already, and these take half of the time.
      'import/namespace': 'off',
      'import/no-unresolved': 'off',
    },
  },
  KNOWS_TYPES
    ? {
        files: ['{src,server,e2e}/**/*.{ts,tsx}'],
        languageOptions: { parserOptions: { projectService: true } },
        rules: {
          '@typescript-eslint/no-floating-promises': 'error',
          '@typescript-eslint/no-unnecessary-type-assertion': 'error',
        },
      }
    : [],
  {
    files: ['src/**/*.{ts,tsx}'],
    ignores: ['**/*.test.*', 'src/core/ui/router.ts'],
    rules: { 'no-restricted-imports': ['error', { paths: [PHONE, ROUTER] }] },
  },
  { files: ['src/platform/**'], rules: { 'no-restricted-imports': 'off' } },
  {
    files: ['src/**'],
    ignores: ['**/*.{web,node,test}.*'],
    rules: { 'no-restricted-properties': ['error', ...NOT_ON_ANDROID] },
  },
  {
    files: ['src/**'],
    ignores: ['**/*.{test,testkit}.*', 'src/platform/**', 'src/core/tools/folder.ts'],
    rules: { 'no-restricted-properties': ['error', ...NOT_ON_ANDROID, ...OWNERLESS] },
  },
  {
    files: ['src/**'],
    ignores: ['**/*.{test,testkit}.*', 'src/platform/**', 'src/core/client/**'],
    rules: { 'no-restricted-globals': ['error', FETCH] },
  },
  {
    files: ['tools/**', 'server/**', 'e2e/**', '*.js'],
    languageOptions: { globals: { ...require('globals').node, jest: 'readonly' } },
    // Plain Node programs: nothing writes their settings into a bundle.
    rules: { 'expo/no-dynamic-env-var': 'off', 'expo/no-env-var-destructuring': 'off' },
  },
  {
    files: ['server/**', 'e2e/**', '**/*.test.{ts,tsx}'],
    rules: { '@typescript-eslint/no-require-imports': 'off' },
  },
]);
