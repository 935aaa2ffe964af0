import { townsNamedIn } from '../../../planner/reading/readPlaces';
import { townNamed } from '../../../planner/guide/towns';
import { interestPatterns, numbersOf } from '../../../planner/words/lexicon';
import { asks, isChangeWord } from './changeWords';
import { placesNamed } from './findNamed';
import { phraseBook } from '../../../../src/sentences/phrases';
import { plainRequest } from '../../../../src/sentences/plainRequest';
import { stripFiller } from '../../../../src/sentences/stripFiller';
import lengthWords from './lengthWords.json';
import { partsOf } from './readRequests';
import type { Change, Task } from '../plan';

/** Travellers who want other days in all than they have: "one more day", but not "on another day". */
const lengthPhrases = Object.entries(lengthWords).map(([code, lists]) => {
  const anyPhrase = phraseBook({ ...lists, number: numbersOf(code as keyof typeof lengthWords) });
  return { other: anyPhrase(lists.otherLength), unless: anyPhrase(lists.otherDay) };
});

function asksForOtherLength(request: string): boolean {
  return partsOf(request).some((part) => {
    const { text } = plainRequest(part);
    return lengthPhrases.some(({ other, unless }) => other.test(text) && !unless.test(text));
  });
}

/** Whether a request names no place. */
export const isStill = ({ inPlan, others }: ReturnType<typeof placesNamed>) =>
  !inPlan.length && !others.length;

/** "Stay one more day in Seville": the days of a trip are as many as they are. */
export const otherDays: Change = (task) =>
  asksForOtherLength(task.text) && !asks(task.plain, 'seaDay') && isStill(placesNamed(task))
    ? { refused: task.words.say('length_fixed', {}) }
    : null;

/** A town that stands alone in a request, however little known it is. */
function lesserTown({ text }: Task): string | null {
  const name = stripFiller(text)
    .split(' ')
    .filter((word) => !isChangeWord(word))
    .join(' ');
  return townNamed(name, { countries: [] }, 50_000)?.name ?? null;
}

/** "Barcelona instead of Madrid": the towns of a trip are those that it was planned for. */
export const otherTowns: Change = (task) => {
  const { plain, text, plan, words } = task;
  if (!asks(plain, 'add', 'remove', 'replace', 'swap', 'move', 'begin', 'wish')) return null;
  if (!isStill(placesNamed(task))) return null;
  const lesser = lesserTown(task);
  const named = [
    ...townsNamedIn(text).map((place) =>
      place.type === 'city' ? place.city.city : place.town.name,
    ),
    ...(lesser ? [lesser] : []),
  ];
  const own = plan.days.map(({ record }) => record.trip_region?.split(', ')[0]);
  // "No museums in Florence" is about museums.
  const isOfTown =
    asks(plain, 'remove', 'replace', 'swap') &&
    !interestPatterns.some(([, pattern]) => pattern.test(plain));
  return named.some((name) => isOfTown || !own.includes(name))
    ? { refused: words.say('towns_fixed', {}) }
    : null;
};
