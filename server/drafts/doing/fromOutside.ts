import type { TripStop } from '../../../src/records/trip';
import { clockOf, type Window } from '../../planner/guide/openHours';
import { placeRecord } from '../../planner/guide/placeRecord';
import { cityOf } from '../../planner/guide/places';
import type { Sight } from '../../planner/guide/places.types';
import { say } from '../../planner/words/said';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import { customPlace } from '../../trips/stops/customPlace';
import { withEntries } from '../hours/fitting';
import { visitsOf, type Outcome, type Work } from '../plan';
import { withNewThen } from './newThen';

/** What is worth going to when nobody gets in any more. */
const landmarks = [
  'bridge',
  'castle',
  'church',
  'monument',
  'mosque',
  'neighborhood',
  'palace',
  'square',
  'street',
  'temple',
];
export const isLandmark = ({ kind }: Sight): boolean => landmarks.includes(kind);

const NAME = 'from_outside';
/** How long one stands before it. */
export const A_LOOK = 45;

/** Whether one only sees something from outside: the place with this name, or any. */
export const isLook = (entry: DayEntry, name?: string): boolean =>
  entry.is === 'stop' &&
  entry.called?.say === NAME &&
  (name === undefined || entry.called.with?.place === name);

function lookAt(place: Sight, { plan, words, newRow, earlier = [] }: Work): DayEntry | null {
  const city = cityOf(place.id);
  if (!city) return null;
  const name = words.say(NAME, { place: place.name });
  const { place_name, formatted_address, region, latitude, longitude, timezone, ...known } =
    placeRecord({ type: 'sight', place }, city);
  // Who wants to see it later than that goes to the same place.
  const before = [plan, ...earlier]
    .flatMap(({ days }) => days.flatMap(entriesOf))
    .find((one) => isLook(one, place.name));
  const stop: TripStop = {
    ...customPlace(Number(before?.stop?.id ?? newRow())),
    ...{ place_name, formatted_address, region, latitude, longitude, timezone, city: known.city },
    ...{ name, en_name: name, trip_day_destination_id: newRow() },
  };
  return { is: 'stop', stop, from: 0, to: A_LOOK, called: say(NAME, { place: place.name }) };
}

/** A place as it is seen from outside, at an hour or between two. A visit by day stays. */
export function seeFromOutside(
  work: Work,
  place: Sight,
  at: number,
  then: number | Readonly<Window>,
): Outcome | null {
  const { words, telling } = work;
  // Once is enough.
  const days = work.plan.days.map((one) => {
    const [all, left] = [entriesOf(one), entriesOf(one).filter((own) => !isLook(own, place.name))];
    return left.length < all.length ? withEntries(one, left, telling) : one;
  });
  const plan = { ...work.plan, days };
  const look = lookAt(place, work);
  const day = look && withNewThen({ ...work, plan }, days[at]!, look, then);
  if (!day) return null;
  const visit = days.flatMap((one, on) =>
    visitsOf(one).some((stop) => stop.stop_key === `d:${place.id}`)
      ? words.say('visit_stays', { day: on + 1 })
      : [],
  );
  const seen = entriesOf(day).find((one) => isLook(one, place.name));
  const time = clockOf(seen?.from ?? 0);
  const told = [words.say('closed_inside', { place: place.name, time }), ...visit];
  return { plan: { ...plan, days: days.with(at, day) }, told };
}
