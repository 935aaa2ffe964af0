import { addDays, daysFromTo } from '../../../planner/guide/calendar';
import type { Sight } from '../../../planner/guide/places.types';
import type { TripWords } from '../../../planner/words/tripWords';

/** What is shut for so many days a year has its season, and no long summer break. */
const LONG = 240;
const YEAR = 2027;

/** "Oktoberfest: only from 18 September to 3 October"; null for what is open all year. */
export function seasonOf(
  { name: place, seasons = [] }: Sight,
  words: TripWords,
  least = LONG,
): string | null {
  const shut = seasons.find(({ from, to, closed }) => {
    const until = `${from > to ? YEAR + 1 : YEAR}-${to}`;
    return closed && daysFromTo(`${YEAR}-${from}`, until) > least;
  });
  if (!shut) return null;
  const [from, to] = [addDays(`${YEAR}-${shut.to}`, 1), addDays(`${YEAR}-${shut.from}`, -1)];
  return words.say('open_season', { place, from: words.date(from), to: words.date(to) });
}
