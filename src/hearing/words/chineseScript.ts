// `node tools/chineseScript.mjs` writes it.
import tables from './chineseScript.json';

type ChineseScript = 'simplified' | 'tw' | 'hk';

/** The script that a locale is written in, or null when it isn't Chinese. */
export function zhScriptForLocale(tag: string): ChineseScript | null {
  const [language, ...parts] = tag.trim().toLowerCase().replaceAll('_', '-').split('-');
  if (!['zh', 'yue', 'cmn'].includes(language)) return null;
  if (parts.includes('hans')) return 'simplified';
  if (language === 'yue' || parts.includes('hk') || parts.includes('mo')) return 'hk';
  return parts.includes('hant') || parts.includes('tw') ? 'tw' : 'simplified';
}

type Table = Map<string, string>;

function signs(pairs: string): Table {
  const all = Array.from(pairs);
  return new Map(all.flatMap((sign, i) => (i % 2 ? [[all[i - 1], sign] as const] : [])));
}
const phrases = (lines: string): Table =>
  new Map(lines.split('\n').map((line) => line.split(' ') as [string, string]));

/** The tables are large: each is read when it is first needed. */
function once<T>(make: () => T) {
  let made: T | undefined;
  return () => (made ??= make());
}
const toTraditionalSigns = once(() => signs(tables.toTraditional));
const toSimplifiedSigns = once(() => signs(tables.toSimplified));
const forms = {
  tw: once(() => signs(tables.taiwan)),
  hk: once(() => signs(tables.hongKong)),
};
const traditionalPhrases = once(() => phrases(tables.traditionalPhrases));
const simplifiedPhrases = once(() => phrases(tables.simplifiedPhrases));

/** From left to right: the longest phrase that begins here, else one sign as `single` has it. */
function replacePhrases(text: string, table: Table, single: (sign: string) => string): string {
  const left = Array.from(text);
  const longest = 16;
  let result = '';
  for (let at = 0; at < left.length;) {
    let length = Math.min(longest, left.length - at);
    while (length > 1 && !table.has(left.slice(at, at + length).join(''))) length--;
    result += length > 1 ? table.get(left.slice(at, at + length).join('')) : single(left[at]);
    at += length;
  }
  return result;
}

const through = (table: Table) => (sign: string) => table.get(sign) ?? sign;
const eachSign = (text: string, table: Table) => Array.from(text, through(table)).join('');

export const toSimplified = (text: string) =>
  replacePhrases(eachSign(text, toSimplifiedSigns()), simplifiedPhrases(), (sign) => sign);

export const toTraditional = (text: string, form: 'tw' | 'hk' = 'tw') =>
  eachSign(
    replacePhrases(text, traditionalPhrases(), through(toTraditionalSigns())),
    forms[form](),
  );

/** Chinese in the script of the locale; other languages as they are. */
export function normalizeZhScript(text: string, tag: string): string {
  const script = zhScriptForLocale(tag);
  if (!script) return text;
  return script === 'simplified' ? toSimplified(text) : toTraditional(text, script);
}
