import type { Read, Which } from './order';
import type { NamedPlace } from './placeNames';
import { isMark, type Token } from './token';
import type { Step } from './net/listen';

/** "The second", "the one on Tuesday", "the Uffizi", "both": those that are meant of several. */
function chosen(message: Token[], { of }: Which): Which['of'] {
  const mark = message.find((one) => isMark(one) || one.is === 'figure');
  if (!mark) return message.some(({ is }) => is === 'all' || is === 'both') ? of : [];
  const { is, value } = mark;
  if (is === 'edge') return [value === 'first' ? of[0]! : of.at(-1)!];
  if (is === 'figure') return of.slice((value as number) - 1, value as number);
  // A number that counts nothing has been taken for an hour.
  if (is === 'hour') return of.filter((_, at) => at === (value as { at: number }).at / 60 - 1);
  if (is === 'days') return of.filter(({ day }) => (value as number[]).includes(day));
  // "The Lisbon one"
  if (is === 'town') return of.filter(({ place }) => place.name.includes(value as string));
  if (is !== 'place') return [];
  const { key, name } = value as NamedPlace;
  const own = of.find(({ place }) => place.key === key);
  // People also call a church what isn't listed as one; beside another word it is a new wish.
  return own ? [own] : message.length === 1 ? [{ place: { key, name }, day: 0 }] : [];
}

const light = ['-', ',', '.', 'the', 'one', 'and', 'it', 'put', 'is', 'want', 'no', 'correct'];

/** The answer to "which one do you mean?", put in place of what was asked about. */
export function withChoice(
  own: Token[],
  before: Read | undefined,
): { steps: Step[]; message: Token[] } | null {
  if (!before?.goesOn || !('ask' in before) || before.ask.about !== 'which') return null;
  const { ask } = before;
  const content = own.filter(({ is }) => !light.includes(is));
  const found = content.length < 3 ? chosen(content, ask) : [];
  if (!found.length) return null;
  const message = before.goesOn.flatMap((token): Token[] =>
    token.said === ask.said && token.is.startsWith('kind')
      ? found.map(({ place }) => ({ is: 'place', value: { ...place, kinds: [] }, said: ask.said }))
      : [token],
  );
  const steps = message.map(({ is }, at) => (is.startsWith('=') ? is.slice(1) : at));
  // "Move the church", and then "San Clemente": when is still open.
  return { steps, message: [...message, { is: 'anew', said: '' }] };
}

/** "No, the other one": it is asked again which of them. */
export const isOtherOne = (own: Token[], before: Read | undefined): boolean =>
  !!before?.asked &&
  own.some(({ is }) => is === 'other') &&
  own.every(({ is }) => is === 'other' || light.includes(is));
