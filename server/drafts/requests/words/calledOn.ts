import { findPlaces, spotsOfPlaces } from '../../../planner/reading/findPlaces';
import { plainText } from '../../../planner/words/plainText';
import { entriesOf, type DayEntry } from '../../../trips/hours/dayEntries';
import { askedAt } from './changeWords';
import { placesNamed } from './findNamed';
import { kindWordsOf, sightOf } from './sightsMeant';
import { cityOfDay, type Task } from '../plan';

/** An entry of a day, and where a request names it. */
export interface Called {
  entry: DayEntry;
  spot: number;
}

/**
 * What a request names on a day, in its order: by name, as a meal, or as "the castle" where the day has
 * only one.
 */
export function calledOn(task: Task, at: number): Called[] {
  const { text, plain, plan } = task;
  const day = plan.days[at]!;
  const city = cityOfDay(day);
  const spots = city ? spotsOfPlaces(text, city) : null;
  const { inPlan } = placesNamed(task);
  const rest = city ? findPlaces(text, city).rest : plain;
  const spotOf = (entry: DayEntry): number => {
    const name = plainText(entry.stop?.name ?? '');
    const named = spots?.get(Number(entry.stop?.id)) ?? (name ? plain.indexOf(name) : -1);
    if (named >= 0) return named;
    // "The Gulbenkian"
    const part = name.split(' ').find((word) => word.length > 3 && plain.includes(word));
    if (part && inPlan.some(({ stop }) => stop === entry.stop)) return plain.indexOf(part);
    const sight = sightOf(entry);
    const words = sight ? kindWordsOf(sight) : (entry.meal ?? []);
    const said = [words].flat().find((word) => askedAt(rest, word) >= 0);
    return said ? askedAt(plain, said) : -1;
  };
  const called = entriesOf(day).map((entry) => ({ entry, spot: spotOf(entry) }));
  return called
    .filter(({ spot }) => spot >= 0 && called.filter((one) => one.spot === spot).length === 1)
    .sort((one, other) => one.spot - other.spot);
}
