import { budgetIn, budgetNote } from '../../planner/days/budgetNote';
import { note } from '../../planner/days/stayEntries';
import { minutesBetween } from '../../planner/guide/distance';
import { tell } from '../../planner/words/said';
import { entriesOf, withContent, type DayEntry } from '../../trips/day/dayEntries';
import { knownPlace, spotOf } from '../../trips/day/stopEntries';
import type { StoredDay } from '../../trips/trips';
import type { Order } from '../order';
import { cityOfDay } from '../plan';
import { arrange } from './arrange';
import { byWorth, except, isVisit } from './entries';
import { eat } from './eat';
import { put } from './put';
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

/** The day with a museum in place of each visit in the open, as long as the guide has one that is open then. */
function indoors(work: Work, at: number): Outcome {
  const day = work.plan.days[at];
  const outside = entriesOf(day).flatMap((one) => {
    const place = isVisit(one) && !isPast(day, one, work.telling) && knownPlace(one.stop!)?.place;
    return place && 'indoor' in place && !place.indoor ? one.stop! : [];
  });
  if (!outside.length) return refuse(work, 'nothing_changed');
  const plan = outside.reduce((before, { stop_key: key = '', name }) => {
    const instead = { place: { key: key!, name: name ?? '' } };
    const what = { kind: 'museum' };
    const outcome = put({ do: 'put', what, instead, days: [at] }, { ...work, plan: before });
    return 'plan' in outcome ? outcome.plan : before;
  }, work.plan);
  return plan === work.plan ? refuse(work, 'no_other_then') : { plan };
}

/** Cheaper tables: what people come to see is worth its price. Who names a sum hears how far it goes. */
function cheaper(days: number[] | null, work: Work): Outcome {
  const { money, plan, telling, words } = work;
  const save = () => eat({ do: 'eat', like: 'cheap', days }, work);
  if (!money || days || !plan.days.every(cityOfDay)) return save();
  const noteOn = (on: StoredDay[]) =>
    budgetNote(
      money,
      on.map(({ record }) => record),
      telling.people,
    );
  const saved = noteOn(plan.days).say === 'budget_fits' ? null : save();
  const now = saved && 'plan' in saved ? saved.plan : plan;
  const said = noteOn(now.days);
  const [first, ...others] = now.days.map((day) =>
    withContent(
      day,
      entriesOf(day).filter((entry) => !budgetIn(entry)),
    ),
  );
  const told = withContent(first, [note(said), ...entriesOf(first)]);
  return { plan: { ...now, days: [told, ...others] }, told: [tell(said, words)] };
}

/** A day that asks less of the traveller: of their time, their feet or their purse, or no umbrella. */
export function ease({ like, days }: Extract<Order, { do: 'ease' }>, work: Work): Outcome {
  if (like === 'cheap') return cheaper(days, work);
  if (like === 'indoors') {
    // Who speaks of the rain and of no day means today.
    const { plan, telling } = work;
    const isMeant = (at: number) =>
      !!days || (!!telling.now && plan.days[at].record.date === telling.now.date);
    return onEach(work, daysOf(work, days).filter(isMeant), indoors);
  }
  return onEach(work, daysOf(work, days), like === 'calm' ? calmer : nearer);
}
