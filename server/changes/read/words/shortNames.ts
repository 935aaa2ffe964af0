import { countryNames } from '../../../planner/words/countryNames';
import { isOrdinaryWord } from '../../../planner/words/ordinaryWords';
import { inSimplifiedChinese, plainText } from '../../../planner/words/plainText';
import kinds from './kinds.json';
import { languageCodes, phrasesIn } from './wordsOf';

const latin = /\p{Script=Latin}/u;
export const hangul = /\p{Script=Hangul}/u;
const arabic = /\p{Script=Arabic}/u;
const article = /^ال/;
const joint = /[の・ ]$/;
const others = ['ar', 'ja', 'ko', 'zh'];
/** Shorter ones are words of their own too often. */
const fewest = 3;

let known: { kinds: Set<string>; phrases: Set<string> } | null = null;

/** What kinds of sights are called, and all that has a meaning by itself. */
function words() {
  if (known) return known;
  const all = languageCodes.flatMap((code) => phrasesIn(code));
  const kinds = all.filter(([key, phrase]) => /^kinds?:/.test(key) && !latin.test(phrase));
  known = {
    kinds: new Set(kinds.map(([, phrase]) => phrase)),
    phrases: new Set([
      ...all.map(([, phrase]) => phrase),
      ...[...countryNames().values()].flat().map(plainText),
    ]),
  };
  return known;
}

/** A name without its kind, which Arabic says first, and the others last: "特雷维" of "特雷维喷泉". */
function withoutKind(name: string): string {
  const { kinds } = words();
  // The longest kind counts.
  if (!arabic.test(name)) {
    for (let at = 0; at < name.length; at += 1)
      if (kinds.has(name.slice(at))) return name.slice(0, at);
    return name;
  }
  for (let end = name.lastIndexOf(' '); end > 0; end = name.lastIndexOf(' ', end - 1))
    if (kinds.has(name.slice(0, end))) return name.slice(end + 1);
  return name;
}

/** What means nothing else */
const isName = (text: string) =>
  !words().phrases.has(text) && !others.some((code) => isOrdinaryWord(text, code));

const nouns = Object.values(kinds).flatMap((kind) => ('named' in kind ? kind.named : []));
/** "The Tower of Belém", which the guide calls Belém Tower */
function turnedName(name: string): string[] {
  const words = name.split(' ');
  const kind = words.at(-1)!;
  return words.length > 1 && nouns.includes(kind)
    ? [`${kind} of ${words.slice(0, -1).join(' ')}`]
    : [];
}

const latinArticle = /^(?:the|le|les|la|il|el|los|las|das|der|die) (?=\S+ \S)/;
/** "Im Train Bleu", which the guide calls Le Train Bleu */
export function bareName(name: string): string[] {
  const bare = name.replace(latinArticle, '');
  return bare !== name && isName(bare) ? [bare] : [];
}

/**
 * "Sainte Chapelle", "Kinkakuji", "블루진저", as Koreans set blanks where they please, and Chinese as requests
 * are compared with it
 */
export const inOneWriting = (name: string): string[] =>
  hangul.test(name)
    ? [name, name.replace(/ /g, '')]
    : name.includes('-')
      ? [name, name.replace(/-/g, ' '), name.replace(/-/g, '')]
      : [name, inSimplifiedChinese(name)];

/** What people make of a name: "벨렝탑", "サンタルジア", "تشارلز". */
export function shortNames(name: string): string[] {
  const plain = plainText(name);
  if (latin.test(plain)) return [...turnedName(plain), ...bareName(plain)];
  const short = withoutKind(plain).replace(joint, '');
  const isOwn = short.length >= fewest && !article.test(short) && isName(short);
  // "لوفر" of "اللوفر"
  const bare = plain.replace(article, '');
  const isBare =
    bare !== plain && bare.length > fewest && !bare.includes(' ') && !words().phrases.has(bare);
  const all = [plain, ...(isOwn ? [short] : []), ...(isBare ? [bare] : [])];
  const together = arabic.test(plain) ? [] : all.map((one) => one.replace(/[\s・]/g, ''));
  return [...new Set([...all, ...together])];
}
