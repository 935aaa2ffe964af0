import { kilometres } from '../../planner/guide/distance';
import { needsClimbing } from '../../planner/guide/stairs';
import { isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { knownPlace, spotOf } from '../../trips/hours/stopEntries';

/** A hill takes so many minutes on foot, however short the way is. */
const CLIMB = 30;
/** In kilometres: what is as near is on the same hill. */
const SAME_HILL = 0.6;
/** The kinds of which one sees the most on foot, and how much of the time there one walks. */
const kinds = [
  'park',
  'garden',
  'zoo',
  'street',
  'neighborhood',
  'theme_park',
  'island',
  'mountain',
];
const WALKED = 0.5;
/** Who sees something outdoors for so long is on their feet, whatever it is. */
const LONG = 120;
/** Farther than that one goes by bus, and walks to its stops. */
const [WALKABLE, MINUTES_A_KILOMETRE, TO_THE_BUS] = [1.8, 16, 10];

const placeOf = ({ stop }: DayEntry) => {
  const found = stop && knownPlace(stop);
  return found?.type === 'sight' || found?.type === 'area' ? found : null;
};

export function isOnFoot(entry: DayEntry): boolean {
  const found = placeOf(entry);
  if (found?.type !== 'sight') return !!found;
  const { kind, indoor, minutes } = found.place;
  return kinds.includes(kind) || (!indoor && minutes >= LONG);
}

export const isHill = (entry: DayEntry): boolean => {
  const found = placeOf(entry);
  return !!found && needsClimbing(found.place);
};

const kmBetween = (one: DayEntry, other: DayEntry) =>
  kilometres(spotOf(one.stop!)!, spotOf(other.stop!)!);

/** Minutes on foot at a place itself, but for a hill that one is on already. */
export const walkedAt = (entry: DayEntry, others: DayEntry[]): number =>
  (isOnFoot(entry) ? (entry.to! - entry.from!) * WALKED : 0) +
  (isHill(entry) && !others.some((one) => isHill(one) && kmBetween(one, entry) < SAME_HILL)
    ? CLIMB
    : 0);

export const onTheMap = (entries: DayEntry[]): DayEntry[] =>
  entries.filter(({ stop, from }) => stop && from !== null && spotOf(stop));

/** The ways of a whole day, and the minutes of them on foot. */
export function waysOf(entries: DayEntry[]): { km: number; minutes: number } {
  const ways = entries.slice(1).map((entry, at) => kmBetween(entries[at]!, entry));
  const onFoot = ways.map((km) => (km < WALKABLE ? km * MINUTES_A_KILOMETRE : TO_THE_BUS));
  const sum = (all: number[]) => all.reduce((one, other) => one + other, 0);
  return { km: sum(ways), minutes: sum(onFoot) };
}

/** The minutes on foot that a day has less on its ways: what lies on the way saves none. */
export function savedOnWays(before: DayEntry[], after: DayEntry[]): number {
  const [all, left] = [waysOf(before), waysOf(after)];
  return Math.min(all.minutes - left.minutes, (all.km - left.km) * MINUTES_A_KILOMETRE);
}

/** The same without one of its stops, and at that. */
export function savedWithout(entry: DayEntry, entries: DayEntry[]): number {
  const others = entries.filter((one) => !isSame(one, entry));
  return savedOnWays(entries, others) + walkedAt(entry, others);
}
