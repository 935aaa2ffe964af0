import { createRequire } from 'node:module';
import { join } from 'node:path';
import { build } from 'esbuild';
import { root } from '../../lib/command.mjs';

// What Expo's settings bring along.
const need = createRequire(createRequire(import.meta.url).resolve('babel-preset-expo'));
const { transformAsync } = need('@babel/core');
const rewritePattern = need('regexpu-core');

/** The letters behind each `\p{…}` that the script asks for. */
function lettersIn(script) {
  const names = new Set(Array.from(script.matchAll(/\\p\{([\w=]+)\}/gi), ([, name]) => name));
  const lettersOf = (name) =>
    rewritePattern(`\\p{${name}}`, 'u', { unicodePropertyEscapes: 'transform' }).slice(1, -1);
  return Object.fromEntries([...names].map((name) => [name, lettersOf(name)]));
}

/** Modules of the phone and of Node are there, but none of them is asked for anything. */
const withoutPhone = {
  name: 'without the phone',
  setup({ onResolve, onLoad }) {
    onResolve(
      { filter: /^(node:.*|fs|path|os|react-native|expo-.*|@react-native.*)$/ },
      ({ path }) => ({
        path,
        namespace: 'phone',
      }),
    );
    onLoad({ filter: /.*/, namespace: 'phone' }, () => ({ contents: 'module.exports = {}' }));
  },
};

/** `olderEngine.js` replaces what makes patterns, and can't reach those that stand in the code. */
const patterns = ({ types }) => ({
  visitor: {
    RegExpLiteral(path) {
      const { pattern, flags } = path.node;
      if (!/\\p\{|\(\?<\w/i.test(pattern)) return;
      const given = [pattern, flags].map((text) => types.stringLiteral(text));
      path.replaceWith(types.newExpression(types.identifier('RegExp'), given));
    },
  },
});

/** Parts of the app as one script that an older engine understands. */
export async function scriptForOlder(file) {
  const { outputFiles } = await build({
    entryPoints: [file],
    bundle: true,
    write: false,
    platform: 'neutral',
    mainFields: ['module', 'main'],
    format: 'iife',
    target: 'es2021',
    supported: { 'async-await': false, 'async-generator': false, 'for-await': false },
    define: { __DEV__: 'false', 'process.env.NODE_ENV': '"production"' },
    tsconfig: join(root, 'tsconfig.json'),
    resolveExtensions: ['.node.ts', '.ts', '.tsx', '.js', '.json'],
    logLevel: 'error',
    charset: 'utf8',
    plugins: [withoutPhone],
  });
  const [{ text }] = outputFiles;
  const { code } = await transformAsync(text, {
    configFile: false,
    babelrc: false,
    compact: true,
    plugins: [
      patterns,
      ...['block-scoping', 'classes'].map((name) =>
        need.resolve(`@babel/plugin-transform-${name}`),
      ),
    ],
  });
  return `var LETTERS = ${JSON.stringify(lettersIn(text))};\n${code}`;
}
