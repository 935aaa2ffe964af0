import { languagesOf, numberSource, spanPattern, wordsOf } from '../words/lexicon';
import ordinary from '../words/ordinaryNames.json';
import { plainText } from '../words/plainText';
import { knownNames } from './gazetteer';
import type { WishedPlace } from './wish.types';

/** A place that a request names, and where in its plain text. */
export interface Mention {
  place: WishedPlace;
  name: string;
  index: number;
}

const ordinaryIn = new Map(
  Object.entries(ordinary).map(([code, names]) => [code, new Set(names.map(plainText))] as const),
);

const letters = '\\p{L}\\p{M}';
const isWritten = (query: string, text: string) =>
  new RegExp(`(?<![${letters}])${text.replace(/[.()]/g, '\\$&')}(?![${letters}])`, 'u').test(query);

const isNameWritten = (query: string, name: string) =>
  (knownNames().spellings.get(name) ?? []).some((text) =>
    [text, text.toUpperCase()].some((form) => isWritten(query, form)),
  );

/** "La historia" and "such a nice pub" hold a name in small letters, which is only a word there. */
export const isSmallWord = (name: string, query: string): boolean =>
  /^\p{Script=Latin}/u.test(name) &&
  [...ordinaryIn.values()].some((names) => names.has(name)) &&
  (name.length < 3 || /\p{Lu}/u.test(query)) &&
  !isNameWritten(query, name);

const words = new Intl.Segmenter('zh', { granularity: 'word' });

const afterAnd = new RegExp(`${wordsOf('plus')}$`, 'u');

/** "晚上海边" is an evening by the sea, and no Shanghai. */
function isCutFromWord(plain: string, { name, index }: Mention): boolean {
  if (!/^\p{Script=Han}/u.test(name)) return false;
  const before = plain.slice(Math.max(0, index - 12), index);
  // "布鲁塞尔和布鲁日"
  if (afterAnd.test(before)) return false;
  const around = before + plain.slice(index, index + name.length + 4);
  const word = words.segment(around).containing(Math.min(12, index));
  return !!word && word.index < Math.min(12, index) && !word.segment.endsWith(name);
}

const joint =
  '(?:,|&|\\+|/|-|and|or|then|y|o|luego|et|ou|puis|und|oder|dann|、|和|と|و|이랑|랑|와|과|하고)';
/** "The nice hotel", but not "le voyage à Nice" and "Nouvel An à Vienne". */
const article =
  /(?<!\p{L})(?:the|an|der|die|das|den|dem|ein|eine[mnr]?|le|la|les|un|une|el|los|las|una|du|del|of|de|our|your|my) (?:(?!(?:a|en|in|nach|to) )\p{L}+ )?$/u;
const afterIn = new RegExp(`(?:${wordsOf('in')}|(?<!\\p{L})(?:from|von|ab|desde|depuis)) $`, 'u');
const afterLength = new RegExp(
  `(?:${wordsOf('day')}|${wordsOf('night')}|${wordsOf('week')}|${wordsOf('untilAfter')}),? $`,
  'u',
);
const standsAlone = new RegExp(
  `^ ?(?:$|[,.;:!?()/+&-]|${numberSource}|(?:du|le|del|el|from|on|vom|am|ab) \\d|${joint}(?!\\p{L})|${wordsOf('in')}|${wordsOf('with')}|${wordsOf('arriving')})`,
  'u',
);

const lengthNext = new RegExp(
  `^(?:に|へ|で|에|에서)? ?(?:${numberSource} ?(?:${wordsOf('day')}|${wordsOf('night')})|${spanPattern.source})`,
  'u',
);

const link = new RegExp(`^ ?${joint} ?$`, 'u');
/** "Vienne Prague Budapest" */
const next = /^ $/;

/** "Como and Milan", "Milan, Como" */
const isLinked = (plain: string, { name, index }: Mention, others: Mention[]) =>
  others.some((other) =>
    other.index < index
      ? link.test(plain.slice(other.index + other.name.length, index))
      : link.test(plain.slice(index + name.length, other.index)),
  );

/** A name that is also a word: it has to be written as a name, and to stand where one stands. */
function isMeant(query: string, plain: string, mention: Mention, others: Mention[]): boolean {
  const languages = languagesOf(plain);
  const { name, index } = mention;
  const before = plain.slice(0, index);
  const lead = before.slice(-60);
  const after = plain.slice(index + name.length);
  const spellings = knownNames().spellings.get(name)!;
  const isLatin = /^\p{Script=Latin}/u.test(name);
  const isName = !isLatin || spellings.some((text) => isWritten(query, text));
  // "Nara" is a "country" in Korean, but "나라 3일" goes there.
  if (others.length === 0 && ordinaryIn.get('alone')!.has(name))
    return /(?:^|[,、]) ?$/.test(before) && lengthNext.test(after);
  if (article.test(before.slice(-30))) return false;
  // "빈 4박, 프라하 2박"
  if (!isLatin && before.trim() === '' && lengthNext.test(after)) return true;
  const isAfter = afterIn.test(lead) || afterLength.test(lead);
  const stands = standsAlone.test(after);
  // "Como quiero descansar" begins with "as", and "Turkey in spring" with the country.
  const begins = name.length === 1 || (before.trim() === '' && ordinaryIn.get('starts')!.has(name));
  if (others.length === 0) return isName ? !begins || stands : isAfter && stands;
  const isTyped = isName || !/\p{Lu}/u.test(query);
  if (isTyped && (isAfter ? stands : isLinked(plain, mention, others))) return true;
  // "Vienne 3 jours, puis Prague"
  if (isName && isLatin && before.trim() === '' && stands && !begins)
    return !ordinaryIn.get('any')!.has(name);
  // A capital inside a sentence makes a name, but in German and with words such as "Medina".
  const isInside =
    before.trim() !== '' ||
    others.some((other) => next.test(after.slice(0, other.index - index - name.length)));
  const isClear = isLatin && isInside && !languages.includes('de');
  return isName && isClear && !ordinaryIn.get('any')!.has(name);
}

const companion = new RegExp(`${wordsOf('with')} (?:\\p{L}+ ){0,2}$`, 'u');
const goesTo = new RegExp(`^ ${wordsOf('in')} $`, 'u');

/** "With Florence to Rome" */
const isPerson = (plain: string, { name, index }: Mention, next: Mention | undefined) =>
  !!next &&
  companion.test(plain.slice(Math.max(0, index - 80), index)) &&
  goesTo.test(plain.slice(index + name.length, next.index));

/** Tells the names of places in a request from those that are only words there. */
export function sortNames(query: string, plain: string, mentions: Mention[]) {
  const languages = languagesOf(plain);
  const isOrdinary = ({ name }: Mention) =>
    ['any', ...languages].some((code) => ordinaryIn.get(code)?.has(name));
  const names = mentions.filter(
    (mention, at) => !isCutFromWord(plain, mention) && !isPerson(plain, mention, mentions[at + 1]),
  );
  const sure = names.filter((mention) => !isOrdinary(mention));
  const places = names.filter((mention) => {
    if (!isOrdinary(mention)) return true;
    const others = sure.length > 0 ? sure : names.filter(({ place }) => place !== mention.place);
    return isMeant(query, plain, mention, others);
  });
  return { places, words: mentions.filter((mention) => !places.includes(mention)) };
}
