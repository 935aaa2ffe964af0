import { minutesBetween } from '../../planner/guide/distance';
import { entriesOf, type DayEntry } from '../../trips/day/dayEntries';
import { spotOf } from '../../trips/day/stopEntries';
import type { StoredDay } from '../../trips/trips';
import type { Order } from '../order';
import { arrange } from './arrange';
import { byWorth, except, isVisit } from './entries';
import { eat } from './eat';
import { daysOf, isPast, onEach, refuse, withDay, type Outcome, type Work } from './work';

/** Who wants a calm day has so many visits left, and begins so late. */
const [ENOUGH, LATE] = [2, 600];
/** So many minutes on the way are worth leaving something out. */
const WORTH = 15;

/** What would be missed the least comes first. */
const visitsOn = (day: StoredDay) => entriesOf(day).filter(isVisit).sort(byWorth);

function waysOf(entries: DayEntry[]): number {
  const spots = entries.flatMap(({ stop, from }) => (stop && from !== null && spotOf(stop)) || []);
  return spots.slice(1).reduce((sum, spot, at) => sum + minutesBetween(spots[at], spot), 0);
}

/** The day without what would be missed the least, and with a later start if it can have one. */
function calmer(work: Work, at: number): Outcome {
  const day = work.plan.days[at];
  const visits = visitsOn(day);
  const least = visits.find((one) => !isPast(day, one, work.telling));
  if (!least || visits.length <= ENOUGH) return refuse(work, 'easy_already');
  const left = except(entriesOf(day), least);
  const { asked: before } = day.content;
  const begins = Math.max(LATE, before?.begins ?? 0);
  const asked = { ...before, begins, isFull: true as const };
  const late = { ...day, content: { ...day.content, asked } };
  const now = arrange(work, late, left) ?? arrange(work, day, left);
  return now ? { plan: withDay(work.plan, at, now) } : refuse(work, 'nothing_fits');
}

/** The day without a visit that costs many steps, and of several the one that would be missed the least. */
function nearer(work: Work, at: number): Outcome {
  const day = work.plan.days[at];
  const entries = entriesOf(day);
  const visits = visitsOn(day);
  if (visits.length <= ENOUGH) return refuse(work, 'easy_already');
  const saves = (one: DayEntry) => waysOf(entries) - waysOf(except(entries, one));
  // Nobody gives up what the day is for.
  const least = visits
    .slice(0, -1)
    .find((one) => !isPast(day, one, work.telling) && saves(one) >= WORTH);
  if (!least) return refuse(work, 'ways_short_on', { day: at + 1 });
  const now = arrange(work, day, except(entries, least));
  return now
    ? { plan: withDay(work.plan, at, now), told: [work.words.say('less_walking', {})] }
    : refuse(work, 'nothing_fits');
}

/** A day that asks less of the traveller: of their time, their feet or their purse. */
export function ease({ like, days }: Extract<Order, { do: 'ease' }>, work: Work): Outcome {
  // Cheaper tables: what people come to see is worth its price.
  if (like === 'cheap') return eat({ do: 'eat', like, days }, work);
  return onEach(work, daysOf(work, days), like === 'calm' ? calmer : nearer);
}
