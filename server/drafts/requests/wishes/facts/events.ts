import { windowsOn } from '../../../../planner/guide/openHours';
import { frameIn } from '../../../../trips/hours/stopEntries';
import { hourAt, type Hour } from '../../../orders/making/when';
import { guidePlace } from '../../../orders/apply/found';
import type { Place } from '../../../orders/order';
import type { NamedPlace } from '../../../orders/placeNames';
import { isSight, isStrange, says, type Token } from '../../../orders/token';
import { hoursIn, type Clause } from './clauses';
import { dayOf, type Fact, type Whole } from './fact';

const [NOON, EVENING] = [720, 1020];

/** It can be of nothing else then. */
const isOnlyHour = ({ clauses }: Whole): boolean =>
  clauses.flatMap(({ tokens }) => hoursIn(tokens)).length === 1;

const theatreIn = (tokens: Token[]): NamedPlace | undefined =>
  tokens.flatMap(({ is, value }) => {
    const place = value as NamedPlace;
    return is === 'place' && place.kinds.includes('theatre') ? place : [];
  })[0];

/** "We're seeing Hamilton, it starts at half past seven": what has a name that nobody knows, and begins in the evening. */
const itStarts = ({ tokens }: Clause, { clauses }: Whole): boolean => {
  const all = clauses.flatMap((one) => one.tokens);
  return says(tokens, 'begin') && says(all, 'see') && all.some(isStrange) && !says(all, 'can');
};

/** "Tickets for La Traviata on Wednesday", "Wicked at half past seven, so we eat early": a name that nobody knows. */
const isUnknownShow = ({ clauses }: Whole): boolean => {
  const tokens = clauses.flatMap((one) => one.tokens);
  const isEatenBefore = says(tokens, 'tables', 'meal') && says(tokens, 'before', 'earlier');
  const isNamed = isEatenBefore && tokens.some(isStrange);
  return (says(tokens, 'ticket') || isNamed) && !tokens.some(isSight);
};

/** Whether they play there at that hour: an opera house may be one that is only visited by day. */
function playsAt({ key, name }: Place, said: number, on: number, { plan }: Whole): boolean {
  const found = guidePlace({ key, name });
  const { date } = plan.days[on]!.record;
  return (
    found?.type === 'sight' &&
    windowsOn(found.place, frameIn(date, 1)).some(
      ([open, close]) => open <= said && said + found.place.minutes <= close,
    )
  );
}

/** "Tickets for a show on Tuesday, it starts at half past seven" */
export function showing(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const { tokens, is } = clause;
  const all = whole.clauses.flatMap((one) => one.tokens);
  const place = theatreIn(all);
  const isShow =
    !!place ||
    whole.clauses.some((one) => one.is('show')) ||
    all.some((one) => one.is === 'kind' && one.value === 'theatre') ||
    itStarts(clause, whole) ||
    isUnknownShow(whole);
  const isOwn =
    isOnlyHour(whole) || is('show') || !!theatreIn(tokens) || says(tokens, 'begin', 'ticket');
  const isOther = tokens.some((one) => one.is === 'meal' || one.is === 'tables');
  const on = dayOf(clause, whole, -1) ?? -1;
  const said = hourAt(hour, 'end');
  if (!isShow || !isOwn || isOther || on < 0 || said < NOON) return null;
  const where = place && { key: place.key, name: place.name };
  const isThere = !!where && playsAt(where, said, on, whole);
  // "Flamenco at seven, we'd eat after", and not "free after dinner"
  const isFirst = whole.clauses.some((one) => {
    const eaten = one.tokens.findIndex((token) => /^(?:meal|tables)$/.test(token.is));
    return eaten >= 0 && (says(one.tokens.slice(eaten), 'after') || one.is('next'));
  });
  const found = { ...(where && { place: where, isThere }), ...(isFirst && { isFirst }) };
  return { is: 'show', on, said, at: said, ...found };
}

/** So long before a wedding nobody is at a museum, and so long they are there if it is in the morning. */
const [DRESSED, A_LUNCH] = [90, 300];

/** "Friends are getting married on Friday at three" */
export function celebrating(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const isOwn =
    clause.is('wedding') || (isOnlyHour(whole) && whole.clauses.some(({ is }) => is('wedding')));
  const on = isOwn ? dayOf(clause, whole, -1) : undefined;
  const said = hourAt(hour, 'visit');
  return on === undefined || on < 0
    ? null
    : { is: 'party', on, said, at: said - DRESSED, ...(said <= NOON && { to: said + A_LUNCH }) };
}

/** "The kids have to be in bed by eight" is about each day. */
export function sleeping({ is }: Clause, hour: Hour): Fact | null {
  const said = hourAt(hour, 'end');
  return is('bedtime') && said >= EVENING ? { is: 'bedtime', on: 0, said, at: said } : null;
}

/** "We have to check out by eleven": the luggage can stay there, and the plan as it is. */
export function checkingOut(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const on = clause.is('checkOut') ? dayOf(clause, whole, whole.plan.days.length - 1) : undefined;
  const said = hourAt(hour, 'visit');
  return on === undefined ? null : { is: 'room', on, said, at: said };
}
