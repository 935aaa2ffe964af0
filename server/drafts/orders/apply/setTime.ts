import { clockOf, type Window } from '../../../planner/guide/openHours';
import { entriesOf, isSame, rowOf, type DayEntry } from '../../../trips/hours/dayEntries';
import { windowsOf } from '../../../trips/hours/fitDay';
import { frameIn, minutesFor } from '../../../trips/hours/stopEntries';
import { putBeside } from '../../doing/beside';
import { hours, inPart } from '../../doing/inPart';
import { isDone } from '../../doing/isDone';
import { atOtherHour, FIRST_VISIT } from '../../doing/otherHour';
import { firstThing, putFirst, putLast } from '../../doing/putFirst';
import { arrange } from '../../hours/arrange';
import { withOtherBefore } from '../../hours/beforeLunch';
import { tables } from '../../hours/dayItems';
import { withEntries } from '../../hours/fitting';
import { NEARLY } from '../../hours/tableHour';
import { whyNot } from '../../hours/whyNot';
import { todayIn, type Outcome, type Plan, type Standing, type Work } from '../../plan';
import type { When } from '../order';
import { foundOn, type Found } from './found';
import { hoursAsked, isOpenThen } from './sunHours';
import { firstOf, refusedFor } from './working';

const LAST = 1290;
/** A stop of the plan as its day tells of it. */
export const entryOf = ({ days }: Plan, { stop, at }: Standing) =>
  entriesOf(days[at]!).find((one) => one.stop && rowOf(one.stop) === rowOf(stop));

function atBeginning(work: Work, meant: Standing): Outcome {
  const [first] = entriesOf(work.plan.days[meant.at]!).filter((one) => one.from !== null);
  if (first?.stop && rowOf(first.stop) === rowOf(meant.stop))
    return refusedFor(work, 'nothing_changed');
  return putFirst(work, meant);
}

/** Who wants to go in the morning goes early, if they can: by noon all others are there as well. */
function inMorning(work: Work, meant: Standing): Outcome {
  const day = work.plan.days[meant.at]!;
  const own = entryOf(work.plan, meant);
  if (!own || own.from === null) return atBeginning(work, meant);
  const [first] = entriesOf(day).filter((one) => one.from !== null);
  const early = firstThing(day, own, work.telling);
  const [begins, ends] = hours.forenoon;
  const isThen = own.from >= begins && own.from <= ends;
  if (own.from <= early[1] || (isThen && isSame(first!, own)))
    return refusedFor(work, 'nothing_changed');
  return firstOf([
    () => inPart(work, meant, early) ?? refusedFor(work, 'nothing_fits'),
    () => atBeginning(work, meant),
    ...(isThen
      ? []
      : [() => inPart(work, meant, hours.forenoon) ?? refusedFor(work, 'nothing_fits')]),
  ]);
}

const partsBeside = {
  lunch: { before: 'forenoon', after: 'afternoon' },
  dinner: { before: 'afternoon', after: 'evening' },
} as const;

/** "Dinner before the Ferris wheel": nobody has that at four where the wheel can wait. Null where it needn't. */
function whileEaten(work: Work, meant: Standing, other: Found): Outcome | null {
  const own = entryOf(work.plan, meant);
  const meal = own?.meal;
  if (!meal || !other.entry.stop || other.at !== meant.at) return null;
  const [last] = tables[meal];
  const put = putBeside(work, meant, 'before', other);
  if ('refused' in put || entryOf(put.plan, meant)!.from! >= last - NEARLY) return null;
  const day = work.plan.days[meant.at]!;
  const rest = entriesOf(day).filter((one) => !isSame(one, own) && !isSame(one, other.entry));
  const wanted = [
    { entry: own, begins: [last - NEARLY, last] as const },
    { entry: other.entry, begins: [last + own.to! - own.from!, LAST] as const },
  ];
  const entries = arrange(day, rest, wanted, work);
  const days = entries && work.plan.days.with(meant.at, withEntries(day, entries, work.telling));
  return days && { plan: { ...work.plan, days } };
}

/** Before or after a meal of its day, or another stop. */
function besideWhat(
  work: Work,
  meant: Standing,
  { side, what }: NonNullable<When['beside']>,
): Outcome {
  const isMeal = typeof what === 'object' && 'meal' in what;
  const here = foundOn(work.plan, what, [meant.at]);
  const found = (here.length || isMeal ? here : foundOn(work.plan, what, null)).sort(
    (one, next) => one.at - next.at || (one.entry.from ?? 0) - (next.entry.from ?? 0),
  );
  // "After both museums" is after the last of them.
  const other = side === 'after' ? found.at(-1) : found[0];
  const others = found.flatMap(({ entry, at }) => (at === other!.at ? entry : []));
  const own = entryOf(work.plan, meant);
  const stop = other?.at === meant.at ? null : other?.entry.stop;
  // "The Forum after the Colosseum", where that has no room on its day, brings the Colosseum to the Forum.
  const turned = () =>
    putBeside(work, { stop: stop!, at: other!.at }, side === 'after' ? 'before' : 'after', {
      entry: own!,
      at: meant.at,
    });
  if (other && stop && own && work.kept?.includes(other.at)) return turned();
  const late = other && side === 'before' ? whileEaten(work, meant, other) : null;
  if (late) return late;
  if (other)
    return firstOf([
      () => putBeside(work, meant, side, other, others),
      ...(stop && own ? [turned] : []),
    ]);
  // "After lunch" is the afternoon, also for who has none.
  if (isMeal) return setTime(work, meant, { part: partsBeside[what.meal][side] });
  return typeof what === 'object' && 'place' in what
    ? refusedFor(work, 'not_in_plan', { place: what.place.name })
    : refusedFor(work, 'which_stop');
}

const isAfterLunch = ({ side, what }: NonNullable<When['beside']>) =>
  side === 'after' && typeof what === 'object' && 'meal' in what && what.meal === 'lunch';

/** Nobody waits for lunch because of what comes after it now. */
function withMorning(work: Work, meant: Standing, outcome: Outcome): Outcome {
  const stands = entryOf(work.plan, meant);
  if ('refused' in outcome || stands?.from == null) return outcome;
  const [day, moved] = [work.plan, outcome.plan].map(({ days }) => days[meant.at]!);
  const days = outcome.plan.days.with(meant.at, withOtherBefore(work, day!, stands, moved!));
  return { ...outcome, plan: { ...outcome.plan, days } };
}

const isToday = ({ plan, telling }: Work, at: number) => todayIn(plan, telling) === at;

/** "The tower earlier", which stands right behind dinner: before it. Null where no meal is in its way. */
function overMeal(work: Work, meant: Standing, by: number): Outcome | null {
  const timed = entriesOf(work.plan.days[meant.at]!).filter(({ from }) => from !== null);
  const own = timed.findIndex(({ stop }) => stop && rowOf(stop) === rowOf(meant.stop));
  const meal = timed[own + Math.sign(by)]?.meal;
  const side = by < 0 ? 'before' : 'after';
  const moved = meal ? besideWhat(work, meant, { side, what: { meal } }) : null;
  return moved && 'plan' in moved ? moved : null;
}

/** So much later or earlier, or else half of that: "a bit earlier" needn't be an hour. */
function shifted(
  work: Work,
  meant: Standing,
  isMeant: (entry: DayEntry) => boolean,
  by: number,
): Outcome {
  const whole = atOtherHour(work, isMeant, null, { by });
  const half = 'refused' in whole && atOtherHour(work, isMeant, null, { by: by / 2 });
  if (!half) return whole;
  if ('refused' in half) return overMeal(work, meant, by) ?? whole;
  const time = clockOf(entryOf(half.plan, meant)?.from ?? 0);
  const near = work.words.say('nearest_hour', { day: meant.at + 1, time });
  return { ...half, told: [near, ...(half.told ?? [])] };
}

/** A stop of the plan at another time of its day. */
export function setTime(work: Work, meant: Standing, when: When): Outcome {
  const { at, limit, by, part, sun, beside, edge } = when;
  const { plan, telling } = work;
  const own = { ...work, at: meant.at };
  const isMeant = ({ stop }: DayEntry) => !!stop && rowOf(stop) === rowOf(meant.stop);
  const stands = entryOf(plan, meant);
  const from = stands?.from ?? null;
  const { date } = plan.days[meant.at]!.record;
  const between = (window: Readonly<Window>, isDusk = false): Outcome =>
    from !== null && from >= window[0] && from <= window[1]
      ? refusedFor(work, 'nothing_changed')
      : (inPart(own, meant, window, isDusk) ?? refusedFor(work, 'nothing_fits'));
  const minutes = from === null ? minutesFor(meant.stop) : stands!.to! - from;
  const window = sun && hoursAsked(plan, meant.at, when, telling.month, minutes);
  // They haven't come yet.
  if (window && sun === 'rise' && plan.days[meant.at]!.record.needs_arrival_flight)
    return refusedFor(work, 'nothing_fits');
  // Nobody else is up by then, so nothing has to make room.
  if (window && sun === 'rise')
    return atOtherHour(own, isMeant, null, { at: Math.max(window[0], FIRST_VISIT) });
  const open = window && stands && windowsOf(stands, frameIn(date, telling.month));
  if (open && !isOpenThen(open, window, minutes, when))
    return whyNot(own, stands, meant.at, window[1]);
  // Where a table isn't open before or after, they eat elsewhere.
  if (window) {
    const there = between(window, true);
    return isDone('refused' in there ? there.refused : '', work.words)
      ? there
      : firstOf([() => there, () => atOtherHour(own, isMeant, null, { at: window[0] })]);
  }
  if (at !== undefined) {
    const since = (last: number) => between([at, Math.max(at, last)]);
    // "Late in the afternoon" isn't after dinner, if it can be.
    if (limit === 'earliest')
      return firstOf([...(part ? [() => since(hours[part][1])] : []), () => since(LAST)]);
    // "Put it off till three" while one is on the way there
    const hasBegun =
      from !== null && from <= (telling.now?.minutes ?? -1) && isToday(work, meant.at);
    if (from === at || (limit === 'latest' && from !== null && from <= at && !hasBegun))
      return refusedFor(work, 'nothing_changed');
    return atOtherHour(own, isMeant, null, { at });
  }
  if (beside) {
    const outcome = besideWhat(own, meant, beside);
    return isAfterLunch(beside) ? withMorning(own, meant, outcome) : outcome;
  }
  if (edge) return edge === 'first' ? atBeginning(own, meant) : putLast(own, meant);
  if (part === 'forenoon') return inMorning(own, meant);
  if (part === 'afternoon') return withMorning(own, meant, between(hours.afternoon));
  // Who asks for the evening is there after dark as well.
  if (part) return between(hours[part], part === 'evening');
  return by === undefined ? refusedFor(work, 'nothing_changed') : shifted(own, meant, isMeant, by);
}
