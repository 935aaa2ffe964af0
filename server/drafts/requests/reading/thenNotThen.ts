import { anyOf } from '../../../planner/words/plainText';
import { asks } from '../words/changeWords';
import { clocksSaid } from '../words/hourAsked';
import { kindWords } from '../words/sightsMeant';
import { placeSign } from './markPlaces';
import orderWords from './orderWords.json';
import type { Code } from './orderWords';

interface Patterns {
  /** "In the morning", "before lunch" */
  time: RegExp;
  not: RegExp;
  /** "Not in the morning", "rather than before" */
  notThen: RegExp;
  /** "From the morning" in "from the morning to the afternoon" */
  since: RegExp;
}

const kept = new Map<Code, Patterns>();

/** What may stand between a time and its "not". */
const small =
  '(?:(?:first thing|early|fruh|in|on|at|am|im|den|dem|der|the|le|la|el|en|por|del?|des|du|a|al|zum|放在?|在|去|في|ب|に|は|の|が|で|을|를|은|는|에|이|가|엔|에는) ?)*';

function patternsFor(code: Code): Patterns {
  const known = kept.get(code);
  if (known) return known;
  const any = (...words: (keyof typeof orderWords)[]) =>
    anyOf(words.flatMap((word) => orderWords[word][code]));
  const [side, meal] = [any('before', 'after'), any('lunch', 'dinner', 'food')];
  /** "Not after it" */
  const alone = `(?:${side}|despues|apres|danach|بعده|قبله)`;
  const not = any('notThen');
  const time = `(?:${meal} ?${small}${side}|${meal} ?の?[前後后전후]|${side} ${small}${meal}|${any('forenoon', 'afternoon', 'evening')}(?:イチ|一番| الباكر)?)`;
  const isLast = code === 'ja' || code === 'ko';
  const [start, end] = isLast
    ? ['', '(?:から|에서)']
    : ['(?:from|vom|von|du|de|desde|从|من) ?', ''];
  const patterns = {
    since: new RegExp(
      `${start}${small}${time}${end}(?= ?${small}(?:(?:to|into|auf|in|zum|vers|hasta|改到|移到|挪到|换到|调到|到|الي|ل) ?)?${small}${time})`,
      'u',
    ),
    time: new RegExp(time, 'u'),
    not: new RegExp(not, 'u'),
    notThen: new RegExp(
      isLast
        ? `${time} ?${small}${not}`
        : `(?<!asi |ya )${not} ?${small}(?:${time}|${alone}(?: it)?(?= ?(?:$|[,.;?])))|${time}不去`,
      'gu',
    ),
  };
  kept.set(code, patterns);
  return patterns;
}

/** "Así que" concludes, and compares nothing. */
const linking = /(?<!\p{L})(?:asi|ya|para|es|parce|pour|est-ce) que(?!\p{L})/gu;
/** "…, que por la mañana descansamos" compares nothing. */
const than = /^(?:que|als|than) /;
const clause = /[,;，、،]? (?:but|sondern|aber|mais|sino|pero) |[,;，、،]/u;

/**
 * "The castle after lunch, not in the morning" without the time that isn't wanted; null where none is
 * said beside another one.
 */
export function withoutOtherTime(plain: string, code: Code): string | null {
  const { time, not, notThen, since } = patternsFor(code);
  const hasPlace = plain.search(placeSign) >= 0;
  // "저녁" is dinner too.
  const text = plain
    .replace(/能不能|可不可以|可否/gu, '')
    .replace(/저녁(?= ?(?:말고|대신|보다|이? ?아니))/gu, '밤');
  const written = text.split(clause);
  const clauses = written.map((one) =>
    one
      .replace(hasPlace && !clocksSaid(one).length ? since : /(?!)/, ' ')
      .replace(notThen, (all, at) => (at < 2 && than.test(all) ? all : ' ')),
  );
  const isWanted = (one: string) => time.test(one) && !not.test(one.replace(linking, ' '));
  if (!clauses.some(isWanted)) return null;
  // "Not the castle in the morning, go there after lunch"
  const left = clauses.map((one) =>
    hasPlace && not.test(one.replace(linking, ' ')) && time.test(one) && !asks(one, ...kindWords)
      ? (one.match(placeSign) ?? []).join(' ')
      : one,
  );
  const isLeft = left.map((one, at) => one !== written[at]);
  if (!isLeft.includes(true)) return null;
  const rest = left.reduce((all, one, at) => {
    if (!/[\p{L}\p{N}\p{Co}]/u.test(one)) return all;
    return `${all}${all && !isLeft[at] && !isLeft[at - 1] ? ' , ' : ' '}${one}`;
  }, '');
  return rest.replace(/\s+/g, ' ').trim();
}

const compares = /(?<!\p{L})(?:que|als|than|from|من)(?!\p{L})|より|보다|比/gu;

/** "The castle not in the morning" doesn't say when, and nobody wants it gone or in the morning. */
export function saysOnlyWhenNot(plain: string, code: Code): boolean {
  const { time, not } = patternsFor(code);
  const parts = plain.split(clause).map((one) => one.replace(linking, ' ').replace(compares, ' '));
  const isNot = (one: string) =>
    one.match(placeSign)?.length === 1 && not.test(one) && time.test(one);
  return parts.some(isNot) && !clocksSaid(plain).length;
}
