import { joinedWordsOf, spacedWordsOf, wordsOf } from '../words/lexicon';
import { anyOf } from '../words/plainText';
import lists from './dislikes.json';

const { ja, ko, zh, ...spaced } = lists;
type ListName = keyof typeof zh;

const spacedWords = (name: ListName) => anyOf(Object.values(spaced).flatMap((own) => own[name]));
const wordsIn = (name: ListName) =>
  anyOf(Object.values(lists).flatMap((own): string[] => own[name]));

/** But not in "anything but museums". */
const clauseEnd = new RegExp(
  `[.,;:!?()…、。؛؟،\\n]|(?<!(?:any|every)(?:thing|where) )${wordsIn('but')}`,
  'u',
);
/** "We don't like museums, churches or shopping" is said of all three. */
const listed = /,(?= ?(?:[\p{L}'-]+,? ){0,3}(?:or|nor|oder|ou|ni|o|او|ولا) )/gu;

/** "Can't wait" and "not only" say no to nothing, and "城市" is no castle. */
const neither = new RegExp(wordsIn('neither'), 'gu');
const likes = wordsIn('likes');
const and = `(?:${spacedWords('and')}|و\\p{L})`;

/** Of these, "don't enjoy" has the first for itself. */
const between = (most: number) =>
  `(?:[ '](?!${and})[\\p{L}\\d]+(?:[ '](?!${and}|${likes})[\\p{L}\\d]+){0,${most - 1}})?`;
const small = '(?:the|an?|any|die|der|das|den|le|la|les|el|los|las|des?|du)';
const nearby = `(?:(?!${likes})\\p{L}){0,6}`;
/** "Can't go hiking", "hates museums and churches", "不想去博物馆" */
const before = new RegExp(
  [
    `(?:${spacedWordsOf('without')}${between(2)}|${spacedWords('before')}${between(5)})(?: ${and})?(?: ${small})?[ ']*$`,
    `(?:${joinedWordsOf('without')}|${anyOf(zh.before)})${nearby}$`,
  ].join('|'),
  'u',
);
const onward = `^(?! ?${and})(?:(?!${likes}).){0,24}?`;
/** "Museums bore us", "museums we hate", "山登りは苦手" */
const after = new RegExp(
  `${onward}(?:${wordsIn('after')}|${wordsOf('leftOut')}|${wordsIn('before')} ?$)`,
  'u',
);
/** Who wants no crowded beaches wants beaches. */
const choosy = [
  new RegExp(`${wordsIn('choosy')} ?$`, 'u'),
  new RegExp(`^ ?(?:(?:trop|tres|muy|tan|demasiado) )?${wordsIn('choosy')}`, 'u'),
] as const;

/** In characters: what stands farther away isn't said of it. */
const farthest = 80;

function isAgainst(text: string, start: number, end: number): boolean {
  const head = text
    .slice(Math.max(0, start - farthest), start)
    .split(clauseEnd)
    .at(-1)!;
  const tail = text.slice(end, end + farthest).split(clauseEnd)[0];
  if (choosy[0].test(head) || choosy[1].test(tail)) return false;
  return before.test(head) || after.test(tail);
}

/**
 * How a text speaks of something: whether somebody can't, won't or doesn't like it. Others may like it
 * all the same.
 */
export function attitudeTo(thing: RegExp, said: string): 'for' | 'against' | 'mixed' | null {
  const text = said.replace(neither, ' ').replace(listed, '');
  const all = [...text.matchAll(new RegExp(thing, 'gu'))].map(({ 0: name, index }) =>
    isAgainst(text, index, index + name.length),
  );
  if (all.length === 0) return null;
  return all.every(Boolean) ? 'against' : all.some(Boolean) ? 'mixed' : 'for';
}

const walking = new RegExp(wordsIn('walking'), 'u');
const heights = new RegExp(wordsIn('heights'), 'u');
const dizzy = new RegExp(wordsIn('dizzy'), 'u');

const earlyRising = new RegExp(wordsIn('earlyRising'), 'u');

const isShunned = (thing: RegExp, text: string) =>
  thing.test(text) && ['against', 'mixed'].includes(attitudeTo(thing, text)!);

/** "The little one tires of long walks" */
export const walksLittle = (text: string) => isShunned(walking, text);

/** "My son is afraid of heights" */
export const staysLow = (text: string) => dizzy.test(text) || isShunned(heights, text);

/** "My sister hates getting up early" */
export const dreadsMornings = (text: string) => isShunned(earlyRising, text);
