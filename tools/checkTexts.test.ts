import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

import { LOCALE_CODES, type LocaleCode } from '@/core/texts/locales';
import type { TextEntry, TextRow, Texts } from '@/core/texts/texts';
import tripWords from '../server/planner/words/tripWords.json';

const sources = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((path) => /\.tsx?$/.test(path) && !/\.test\.tsx?$/.test(path))
  .map((path) => ({ path: join('src', path), code: readFileSync(join('src', path), 'utf8') }));

const isTable = (value: unknown): value is Texts<string> =>
  typeof value === 'object' && value !== null && 'rows' in value && 't' in value;

/** Every table that a file of texts exports, with the rows as they are when the app runs. */
const appRows = sources
  .filter(({ code }) => /= defineTexts\(/.test(code))
  .flatMap(({ path }) => {
    const tables = Object.values(jest.requireActual<object>(join(process.cwd(), path))).filter(
      isTable,
    );
    return tables.flatMap((table) =>
      Object.entries(table.rows).map(([key, row]) => ({ path, key, row })),
    );
  });

const rows = [
  ...appRows,
  ...Object.entries<TextRow>(tripWords).map(([key, row]) => ({
    path: 'server/planner/words/tripWords.json',
    key,
    row,
  })),
];

/** Gives a text that is a function each parameter's own name to write. */
const itself = new Proxy({}, { get: (_, name) => `{{${String(name)}}}` });

const textsOf = (entry: TextEntry): string[] =>
  typeof entry === 'function'
    ? [entry(itself)]
    : typeof entry === 'string'
      ? [entry]
      : Object.values(entry);

function placeholders(entry: TextEntry): string {
  const names = new Set<string>();
  for (const text of textsOf(entry)) {
    for (const [, a, b] of text.matchAll(/\{\{(.+?)\}\}|%\{(.+?)\}/g)) names.add(a ?? b);
  }
  return [...names].sort().join(', ');
}

function faults(row: TextRow): string[] {
  const missing = LOCALE_CODES.filter((locale) => !row[locale]);
  if (missing.length) return [`has no text in ${missing.join(', ')}`];
  const wanted = placeholders(row.en);
  return LOCALE_CODES.filter((locale) => placeholders(row[locale]) !== wanted).map(
    (locale) => `takes "${placeholders(row[locale])}" in ${locale} and "${wanted}" in English`,
  );
}

test('every text has all languages, with the same placeholders', () => {
  expect(rows.length).toBeGreaterThan(0);
  expect(
    rows.flatMap(({ path, key, row }) => faults(row).map((fault) => `${path}: ${key} ${fault}`)),
  ).toEqual([]);
});

/** Typewriter signs for which every language has its own: … and ’ */
const TYPED = /\.{3}|'/;

/** What no text of the language holds: signs of another language, or without their blank. */
const strangeSigns: Partial<Record<LocaleCode, RegExp>> = {
  zh: /[\u3400-\u9fff}][,.?!:;]/,
  ja: /[\u3040-\u9fff}][,.?!:;]/,
  ar: /[,;?]/,
  fr: /\S[:;!?»%]|«\S/,
  de: /\S[…%]/,
  es: /^[^¿]*\?|^[^¡]*!|\S%/,
};

test('every text has the signs of its language', () => {
  const strange = rows.flatMap(({ path, key, row }) =>
    LOCALE_CODES.flatMap((locale) =>
      textsOf(row[locale])
        .filter((text) => TYPED.test(text) || strangeSigns[locale]?.test(text))
        .map((text) => `${path}: ${key} in ${locale}: ${text}`),
    ),
  );
  expect(strange).toEqual([]);
});

test('every key stands in one table', () => {
  const first = new Map<string, string>();
  const twice = rows.flatMap(({ path, key }) => {
    const other = first.get(key);
    first.set(key, path);
    return other ? [`${key} stands in ${other} and in ${path}`] : [];
  });
  expect(twice).toEqual([]);
});

// The compiler checks the keys of a feature's own texts, and nobody those of the open look-up.
test('every key that is looked up by its name exists', () => {
  const keys = new Set(rows.map(({ key }) => key));
  const unknown = sources
    .filter(({ code }) => /import \{[^}]*\b(t|textIn)\b[^}]*\} from '[^']*\/texts'/.test(code))
    .flatMap(({ path, code }) =>
      [...code.matchAll(/\b(?:t\(|textIn\([^,()]+(?:\(\))?, )'([^']+)'/g)]
        .filter(([, key]) => !keys.has(key))
        .map(([, key]) => `${path}: ${key}`),
    );
  expect(unknown).toEqual([]);
});
