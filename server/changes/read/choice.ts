/*
 * Settles a question such as "which one do you mean?" from a short answer. The light words fall
 * away, exactly one token must be left, and it picks from what the question offered. The picks are
 * appended to the earlier words as new tokens, and the step that was asked about gives way to
 * their indices. Null means that the text was no such answer.
 */
import type { Step } from './net/listen';
import type { NamedPlace } from './words/placeNames';
import type { Token } from './tokens/token';
import type { Question } from './said';

const light = [
  '-',
  ',',
  '.',
  'the',
  'one',
  'and',
  'it',
  'put',
  'is',
  'want',
  'no',
  'correct',
  'then',
];

/** "The second", "the one on Tuesday", "the Uffizi", "both" */
function chosen({ is, value }: Token, of: NonNullable<Question['of']>): typeof of {
  // A bare number may have been read as an hour: 120 minutes give 2, and so the second one.
  const nth = is === 'hour' ? (value as { at: number }).at / 60 : (value as number);
  if (is === 'both' || is === 'all') return of;
  if (is === 'edge') return of.slice(value === 'first' ? 0 : -1).slice(0, 1);
  if (is === 'figure' || is === 'ordinal' || is === 'hour') return of.slice(nth - 1, nth);
  if (is === 'days') return of.filter(({ day }) => (value as number[]).includes(day));
  return is === 'place' ? of.filter(({ key }) => key === (value as NamedPlace).key) : [];
}

/** The answer to "which one do you mean?", put in place of what was asked about. */
export function choiceOf(
  own: Token[],
  { question, steps, words }: { question?: Question; steps: Step[]; words: Token[] },
): { steps: Step[]; words: Token[] } | null {
  const { of, at } = question ?? {};
  const [said, ...more] = own.filter(({ is }) => !light.includes(is));
  const found = of && said && !more.length ? chosen(said, of) : [];
  if (!found.length || at === undefined) return null;
  const places = found.map(({ key, name }) => ({
    is: 'place',
    said: name,
    value: { key, name, kinds: [] },
  }));
  return {
    words: [...words, ...places],
    steps: steps.flatMap((step, index): Step[] => {
      // With five words and two picks, this step becomes 5 and 6.
      if (step === at) return places.map((_, place) => words.length + place);
      return step === 'own' && steps[index + 1] === at ? [] : [step];
    }),
  };
}
