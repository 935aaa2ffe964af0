import type { Step } from '../../server/changes/read/net/listen';
import { isSight, isStrange, says, type Token } from '../../server/changes/read/tokens/token';
import type { Message } from './daysIn';

const otherDeeds = ['put', 'add', 'move', 'swap', 'instead', 'rather', 'days', 'hour'];
const exchanges = ['instead', '<instead', 'swap', 'turn', 'rather'];
const drops = ['drop', 'clear', 'no', 'out', 'end', 'not', 'less'];
const adds = ['add', 'put', 'see', 'want'];

const is =
  (...those: string[]) =>
  (word: Token) =>
    those.includes(word.is);

export const hears = ({ words, start }: Message, ...codes: string[]) =>
  says(words.slice(start), ...codes);

/** Where the first such word of the message itself stands, if there is one. */
function first({ words, start }: Message, isSo: (word: Token, at: number) => boolean) {
  const found = words.findIndex((word, at) => at >= start && isSo(word, at));
  return found < 0 ? undefined : found;
}

/** What shall make way for the strange place; the museum of "Zorblat Museum" is only a part of its name. */
function exchanged(message: Message): Step[] | null {
  const place = first(message, is('place'));
  if (place !== undefined) return [place];
  const isPartOfName = (at: number) => at > 0 && isStrange(message.words[at - 1]!);
  const kind = first(message, (word, at) => word.is === 'kind' && !isPartOfName(at));
  return kind === undefined ? null : ['own', kind];
}

/** "Add the Zorblat Museum": an order like others, only that nobody knows the place. */
function aboutWord(message: Message): Step[] | null {
  const strange = first(message, isStrange);
  const [day, other] = [...message.words.keys()].filter(
    (at) => at >= message.start && message.words[at]!.is === 'days',
  );
  // Where more is said, nobody can tell what the word belongs to.
  if (strange === undefined || other !== undefined || hears(message, 'hour', 'and', 'also'))
    return null;
  const on = day === undefined ? [] : ['on', day];
  if (hears(message, ...exchanges)) {
    const old = exchanged(message);
    return old && ['put', strange, 'instead', ...old, ...on];
  }
  if (hears(message, ...drops)) return ['drop', strange, ...on];
  return hears(message, ...adds) ? ['put', strange, ...on] : null;
}

function aboutWhich(message: Message): Step[] | null {
  const kind = first(message, is('kind', 'kinds'));
  if (kind === undefined) return null;
  if (hears(message, 'drop', 'clear', 'no') && !hears(message, ...otherDeeds))
    return ['drop', 'own', kind];
  // "Could the church be at another time?"
  return hears(message, 'other', 'anew', 'turn') ? ['put', 'own', kind] : null;
}

function aboutWhen(message: Message): Step[] | null {
  const what = first(message, (word) => isSight(word) || word.is === 'meal');
  if (what === undefined) return null;
  return ['put', ...(message.words[what]!.is === 'kind' ? ['own'] : []), what];
}

/** "Monday is perfect, but dinner at eight", "just relax at the hotel" */
function aboutDay(message: Message): Step[] | null {
  if (hears(message, 'free')) return ['free'];
  const [meal, hour] = [first(message, is('meal')), first(message, is('hour'))];
  if (meal === undefined || hour === undefined) return null;
  return ['put', message.words[meal]!.value as string, 'at', hour];
}

/** "If it rains, skip the castle" and "the castle or the tower" are open whatever else they name. */
const aboutAll = (message: Message): Step[] | null =>
  hears(message, 'if', 'or') || !hears(message, '?', 'place', 'kind', 'kinds', 'pick')
    ? ['ask']
    : null;

const questions: Partial<Record<string, (message: Message) => Step[] | null>> = {
  which: aboutWhich,
  when: aboutWhen,
  word: aboutWord,
  day: aboutDay,
  what: aboutAll,
};

/**
 * The steps for what is asked back. "Drop the museum" is an order like others: only the plan has two of them.
 * Null where it isn't sure what such a message would be without the question.
 */
export const askedBack = (about: string | undefined, message: Message): Step[] | null =>
  questions[about ?? 'what']?.(message) ?? null;
