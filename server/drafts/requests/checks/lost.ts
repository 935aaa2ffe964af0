import { mealAt } from '../../../planner/days/chooseMeals';
import { plainText } from '../../../planner/words/plainText';
import type { TripStop } from '../../../../src/records/trip';
import { knownPlace } from '../../../trips/hours/stopEntries';
import { entriesOf, rowOf } from '../../../trips/hours/dayEntries';
import type { Checked } from './asAsked';
import { asks, type ChangeWord } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { hoursNamed } from '../changes/freeHours';
import { mealNamed } from '../hours/mealTables';
import { partsOf } from '../words/readRequests';
import { callWords, kindsIn, kindWordsOf, sightOf, sightsMeant } from '../words/sightsMeant';
import { visitsOf, type Plan } from '../plan';
import { countOfKind, numberOfKind } from '../words/stopNumbered';

/** By which a stop may leave the plan. */
const takesAway = [
  'remove',
  'replace',
  'insteadOf',
  'instead',
  'change',
  'other',
  'swap',
  'cheaper',
] as const satisfies ChangeWord[];

const isFood = (plain: string) => asks(plain, 'food', 'coffee') || mealNamed(plain) !== null;

/** Whether a request says what kind of stop it is about. */
const namesKind = (plain: string) =>
  isFood(plain) || !!sightsMeant(plain) || asks(plain, ...callWords);

export function isOfKind(stop: TripStop, plain: string): boolean {
  if (knownPlace(stop)?.type === 'restaurant') return isFood(plain);
  const sight = sightOf({ stop });
  // "Restaurants" are no markets.
  const meal = sight && mealAt(sight);
  if (isFood(plain) && !kindsIn(plain).length) return !!meal && meal === mealNamed(plain);
  const isCalled =
    !!sight && callWords.some((word) => kindWordsOf(sight).includes(word) && asks(plain, word));
  return isCalled || (!!sight && !!sightsMeant(plain)?.(sight));
}

const stays =
  /^(?:keep|leave|lass|lasst|behalt|garde|gardez|laisse|laissez|deja|dejad|manten)(?!\p{L})/u;

/** "First the tower" in "first the tower, then lunch, and leave out the castle": the tower stays. */
const isWantedApart = (task: Checked['task'], stop: TripStop): boolean => {
  const parts = partsOf(task.text).map((text) => ({ text, plain: plainText(text) }));
  const isNamed = (part: (typeof parts)[number]) =>
    placesNamed({ ...task, ...part }).inPlan.some((one) => rowOf(one.stop) === rowOf(stop));
  const own = parts.length > 1 ? parts.filter(isNamed) : [];
  return (
    own.length > 0 &&
    own.every(
      ({ plain }) =>
        (asks(plain, 'atFirst', 'keep') || stays.test(plain)) && !asks(plain, ...takesAway),
    )
  );
};

/** The names of stops that have left the plan, though nobody has named them or their kind. */
export function stopsLost({ task, plain, after, places, isOpen }: Checked): string[] {
  const left = new Set(after.days.flatMap(visitsOf).map(rowOf));
  const keys = new Set(after.days.flatMap(visitsOf).map(({ stop_key }) => stop_key));
  const gone = task.plan.days
    .flatMap(visitsOf)
    .filter((stop) => !left.has(rowOf(stop)) && !(stop.stop_key && keys.has(stop.stop_key)));
  const rows = places.inPlan.map(({ stop }) => rowOf(stop));
  const isOrder = asks(plain, ...takesAway);
  const [from, to] = hoursNamed(plain) ?? [0, Infinity];
  const hourOf = (stop: TripStop) =>
    task.plan.days
      .flatMap(entriesOf)
      .find((entry) => entry.stop && rowOf(entry.stop) === rowOf(stop))?.from ?? from;
  // The Boboli Gardens are no kind.
  const named = places.others.map(({ place }) => plainText(place.name));
  const hasKind = namesKind(named.reduce((text, name) => text.replace(name, ' '), plain));
  const most = numberOfKind(plain) === null ? (countOfKind(plain) ?? Infinity) : 1;
  // "A lighter day" is no empty one.
  const isLighter =
    asks(plain, 'calmer', 'lessWalking') && !asks(plain, 'freeDay', 'cleared', 'free', 'rest');
  const isEmptied = (stop: TripStop) =>
    isLighter &&
    task.plan.days.some(
      (day, at) => visitsOf(day).includes(stop) && !visitsOf(after.days[at]!).length,
    );
  const isMeant = (stop: TripStop) => {
    if (rows.includes(rowOf(stop))) return (isOrder && !isWantedApart(task, stop)) || task.hasRoom;
    // A table that is closed at the new hour makes room for another.
    const isThen = hourOf(stop) >= from && hourOf(stop) < to;
    if (hasKind && isOfKind(stop, plain))
      return isThen && (isOrder || isFood(plain)) && gone.length <= most;
    // "Cancel Thursday", "everything but the tower"
    const isWhole = isOrder && !hasKind && (!rows.length || asks(plain, 'everything'));
    // Of days that change places only a table that is closed by then may go.
    const isFree = !asks(plain, 'swap') || knownPlace(stop)?.type === 'restaurant';
    return isThen && isFree && ((isOpen && !isEmptied(stop)) || isWhole);
  };
  return gone.filter((stop) => !isMeant(stop)).map(({ name }) => name ?? '');
}

/** Lunch and dinner of each day, at a table, in a food hall or wherever one likes. */
const eatenIn = ({ days }: Plan) =>
  days.map((day) =>
    entriesOf(day).flatMap((entry) => {
      const sight = sightOf(entry);
      return entry.meal ?? (sight && mealAt(sight)) ?? [];
    }),
  );

/** Meals that a day has no longer, though nobody wants to skip any. */
export function mealsLost({ task, plain, after, changed, isOpen, places }: Checked): string[] {
  if (
    isOpen ||
    (asks(plain, 'remove') && (isFood(plain) || !namesKind(plain)) && !places.inPlan.length)
  )
    return [];
  const now = eatenIn(after);
  return eatenIn(task.plan).flatMap((meals, at) =>
    meals
      .filter((meal) => changed.includes(at) && !now[at]!.includes(meal))
      .map((meal) => task.words.say(`meal_${meal}`, {})),
  );
}
