import { addDays } from '../guide/calendar';
import { datesOf, moreMeetings, takeFreeDays, withDaysBeside, type Span } from './engagedDays';
import { findEngagements } from './engagements';
import { fromToday } from './spokenDays';
import type { Busy, Engagement } from './wish.types';

/** What somebody has to be at on a trip, and what else the text says. */
export interface BusyDays {
  /** Without the days of the engagements. */
  rest: string;
  /** What follows the last of them. */
  after: string;
  /** Those whose days are named, and from the first to the last of these. */
  dated: Engagement[];
  span: Span | null;
  /** One that has no days of its own, and the text after it. */
  undated: Engagement | undefined;
  afterUndated: string;
  /** For each day of the trip, when the traveller is busy. */
  busyOn: (days: number, fromDate: string | null) => (Busy | null)[];
}

/** The engagements in a plain text, and on which days they are. Null without any. */
export function readBusyDays(text: string, today: string): BusyDays | null {
  const { found, clauses } = findEngagements(text, today);
  if (found.length === 0) return null;
  const hasDated = found.some(({ said }) => said);
  const free = hasDated ? [] : takeFreeDays(clauses, today);
  const engagements = found
    .map((each) =>
      each.said || each.isPart || hasDated || each.count
        ? each
        : { ...each, said: withDaysBeside(each, clauses, today) },
    )
    .filter(({ kind, said }) => kind === 'work' || said);
  const named = engagements.filter(({ said }) => said);
  const dated = [...named, ...moreMeetings(named, clauses, today)];
  const undated = engagements.findLast(({ said }) => !said && !hasDated);

  /** The days of each engagement, of which the first is this one or later. */
  const daysSince = (since: string) =>
    dated.map((each) => {
      const isFixed = fromToday.test(each.said!);
      return { each, days: datesOf(each.said!, isFixed ? today : addDays(since, -1), each.count) };
    });
  const days = daysSince(addDays(today, 1))
    .flatMap((one) => one.days)
    .sort();
  const last = engagements.at(-1);
  const clausesAfter = (one?: Engagement) => (one ? clauses.slice(one.at + 1) : []);
  return {
    rest: clauses.join(' , '),
    after: last ? [last.after, ...clausesAfter(last)].join(' , ') : '',
    dated,
    span: days.length > 0 ? { from: days[0], to: days.at(-1)! } : null,
    undated,
    afterUndated: clausesAfter(undated).join(' , '),
    busyOn: (length, fromDate) => {
      if (fromDate && dated.length > 0) return onDates(daysSince(fromDate), fromDate, length);
      const off = fromDate ? free.flatMap((said) => datesOf(said, addDays(fromDate, -1))) : [];
      return Array.from({ length }, (_, at) =>
        !undated || (fromDate && off.includes(addDays(fromDate, at)))
          ? null
          : hoursOn(undated, at, length),
      );
    },
  };
}

/** "The first two days are for meetings", "on the last day I have a workshop" */
function hoursOn({ hours, count, isLast }: Engagement, at: number, length: number): Busy | null {
  const all = count ?? length;
  return (isLast ? at >= length - all : at < all) ? hours : null;
}

function onDates(named: { each: Engagement; days: string[] }[], fromDate: string, length: number) {
  const isWholeTrip = ({ each, days }: (typeof named)[number]) =>
    each.kind === 'work' && days.length >= length;
  // "At work from 12 to 16 April, meetings only Monday to Wednesday"
  const isNarrowed = named.some((one) => one.each.kind === 'work' && !isWholeTrip(one));
  const busy = new Map<string, Busy>();
  for (const one of named) {
    const { kind, hours } = one.each;
    if (isNarrowed && isWholeTrip(one)) continue;
    for (const day of one.days)
      busy.set(day, kind === 'work' ? hours : { ...hours, occasion: kind });
  }
  return Array.from({ length }, (_, at) => busy.get(addDays(fromDate, at)) ?? null);
}
