import { clockOf, isShut, type Window } from '../../planner/guide/openHours';
import type { DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { landsFirst } from '../../trips/stops/dayEnds';
import { stopsOf } from '../draftDays';
import { sightOf } from '../sightOf';
import { isHub, type Outcome, type Work } from '../plan';
import { limitsOf } from './fitting';
import { opensBetween } from './opensBetween';

/** How much of a meal there has to be time for before the kitchen closes. */
const MOST_OF_IT = 0.8;

type Asked = Pick<Work, 'plan' | 'telling' | 'words'>;

export const noRoom = ({ words }: Asked, place: string, at: number | null): Outcome => ({
  refused:
    at === null ? words.say('no_room', { place }) : words.say('no_room_on', { place, day: at + 1 }),
});

export const isClosedOn = (day: StoredDay, entry: DayEntry, { month }: Work['telling']) =>
  !windowsOf(entry, frameIn(day.record.date, month)).length;

/** Whether a day begins as one comes to its town. */
const beginsWithWay = (day: StoredDay, start: number) =>
  !!day.record.needs_arrival_flight ||
  landsFirst(day.record) ||
  stopsOf(day).some((stop) => isHub(stop) && !!stop.visit && stop.visit.to <= start);

/**
 * Why something can't be on a day, at an hour of it or between two: it is closed, or other things stand there.
 * Only an hour that somebody has said is told again.
 */
export function whyNot(
  task: Asked,
  entry: DayEntry,
  at: number,
  hour?: number | Readonly<Window>,
): Outcome {
  const { plan, telling, words } = task;
  const place = entry.stop?.name ?? '';
  const day = at + 1;
  const open = windowsOf(entry, frameIn(plan.days[at]!.record.date, telling.month));
  const sight = sightOf(entry);
  if (sight && isShut(sight)) return { refused: words.say('closed_for_long', { place }) };
  if (!open.length) return { refused: words.say('closed_that_day', { place, day }) };
  if (hour === undefined) return noRoom(task, place, at);
  const [first, last] = typeof hour === 'number' ? [hour, hour] : hour;
  const { start } = limitsOf(plan.days[at]!, telling);
  if (last < start && beginsWithWay(plan.days[at]!, start))
    return { refused: words.say('not_there_yet', { day, time: clockOf(start) }) };
  const share = entry.meal ? MOST_OF_IT : undefined;
  const isOpen = opensBetween(open, [first, last], entry.to! - entry.from!, share);
  if (isOpen)
    return typeof hour === 'number'
      ? { refused: words.say('no_room_then', { day, time: clockOf(hour) }) }
      : noRoom(task, place, at);
  const hours = words.list(open.map(([from, to]) => `${clockOf(from)}–${clockOf(to)}`));
  return { refused: words.say('closed_that_hour', { place, day, hours }) };
}
