import { windowsOn } from '../../../../planner/guide/openHours';
import { frameIn } from '../../../../trips/hours/stopEntries';
import { guidePlace } from '../../../orders/apply/found';
import { hourAt, type Hour } from '../../../orders/making/when';
import type { Place } from '../../../orders/order';
import type { NamedPlace } from '../../../orders/placeNames';
import { isSight, isStrange, says, type Token } from '../../../orders/token';
import { hasTable, isDinedAfter, stagesOn } from '../toShows';
import { hoursIn, type Clause } from './clauses';
import { PLAYED } from './evenings';
import { lengthSaid } from './events';
import { dayOf, isOnlyHour, type Fact, type Whole } from './fact';

const [LATE, NOON] = [540, 720];

const isTheatre = ({ is, value }: Token) =>
  is === 'place' && (value as NamedPlace).kinds.includes('theatre');
const theatreIn = (tokens: Token[]): NamedPlace | undefined =>
  tokens.flatMap((token) => (isTheatre(token) ? (token.value as NamedPlace) : []))[0];

/** "Dinner near the opera at six" is no evening there. */
const isOnlyNear = (all: Token[]): boolean =>
  says(all, 'meal', 'tables') &&
  !says(all, 'ticket', 'begin', 'see') &&
  all.some((one, at) => isTheatre(one) && all[at - 1]?.is === 'near');

/** "We'd love to see a musical", and not "we'd like to eat before the opera" */
const isWish = (all: Token[]) =>
  says(all, 'want', 'can') && says(all, 'see') && !says(all, 'ticket');

/** "We're seeing Hamilton at half past two", or what begins then: it has a name that nobody knows. */
const isSeen = ({ tokens, about }: Clause, all: Token[]): boolean =>
  all.some(isStrange) &&
  // "We're going to Mass at St Stephen's"
  !about.some(isSight) &&
  says(all, 'see') &&
  !isWish(all) &&
  (says(tokens, 'begin') || (says(tokens, 'we') && says(tokens, 'see')));

/** "Tickets for La Traviata on Wednesday", "Wicked at half past seven, so we eat early": a name that nobody knows. */
const isUnknownShow = (tokens: Token[], { clauses }: Whole): boolean => {
  const isEatenBefore = says(tokens, 'tables', 'meal') && says(tokens, 'before', 'earlier');
  // "We'll be shattered by then" has no name.
  const isNamed =
    isEatenBefore && clauses.some((one) => one.tokens.some(isStrange) && !says(one.tokens, 'we'));
  return (says(tokens, 'ticket') || isNamed) && !tokens.some(isSight);
};

/** The last curtain may fall so much after the doors are said to close. */
const ENCORE = 30;

/** Whether they play there at that hour: an opera house may be one that is only visited by day. */
function playsAt({ key, name }: Place, said: number, on: number, { plan }: Whole): boolean {
  const found = guidePlace({ key, name });
  const { date } = plan.days[on]!.record;
  return (
    found?.type === 'sight' &&
    windowsOn(found.place, frameIn(date, 1)).some(
      ([open, close]) => open <= said && said + found.place.minutes - ENCORE <= close,
    )
  );
}

/** "The gardens for the light show at a quarter to eight": they are there then, and need no seats. */
const isOpenThen = (tokens: Token[], said: number, on: number, { plan }: Whole): boolean =>
  on >= 0 &&
  tokens.some((token) => {
    const found =
      token.is === 'place' && !isTheatre(token) && guidePlace(token.value as NamedPlace);
    return (
      !!found &&
      found.type === 'sight' &&
      windowsOn(found.place, frameIn(plan.days[on]!.record.date, 1)).some(
        ([open, close]) => open <= said && said < close,
      )
    );
  });

/** "Flamenco at seven, we'd eat after", and not "free after dinner" or "food before, not after" */
const isBeforeDinner = ({ clauses }: Whole): boolean =>
  clauses.some(({ tokens, is }) => {
    const eaten = tokens.findIndex((token) => /^(?:meal|tables)$/.test(token.is));
    const then = tokens.slice(eaten);
    return eaten >= 0 && !says(then, 'before') && (says(then, 'after') || is('next'));
  });

/** "Tickets for a show on Tuesday, it starts at half past seven" */
export function showing(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const { tokens, is } = clause;
  const { clauses, earlier, plan, text } = whole;
  const all = clauses.flatMap((one) => one.tokens);
  const named = theatreIn(all);
  const isShow =
    !!named ||
    clauses.some((one) => one.is('show')) ||
    all.some((one) => one.is === 'kind' && one.value === 'theatre') ||
    isSeen(clause, all) ||
    isUnknownShow(all, whole);
  const isOwn =
    isOnlyHour(whole) || is('show') || !!theatreIn(tokens) || says(tokens, 'begin', 'ticket');
  // "The fado dinner at Clube de Fado" is one.
  const isTable = ({ is, value }: Token) =>
    is === 'place' && guidePlace(value as NamedPlace)?.type === 'restaurant';
  const isOther = says(tokens, 'meal', 'tables') || tokens.some(isTable);
  const on = dayOf(clause, whole, earlier.find((fact) => fact.is === 'show')?.on ?? -1) ?? -1;
  // "A game from one to four", "a concert until eight" is over by then, and not the evening out.
  const isSpan = says(tokens, 'until', 'end') || (hoursIn(tokens).length > 1 && says(tokens, 'to'));
  const evening = hourAt(hour, 'end');
  // "The riding school at eleven" is in the morning.
  const isByDay = !!named && on >= 0 && !playsAt(named, evening, on, whole);
  const said = isByDay && hour.at >= LATE ? hour.at : evening;
  if (isOnlyNear(all) || isOpenThen(tokens, said, on, whole)) return null;
  if (!isShow || !isOwn || isOther || isSpan || on < 0 || said < NOON) return null;
  // Who would love to see one has no tickets yet: for what plays in town then.
  const stages = isWish(all) && !named ? stagesOn(plan, on, text) : [];
  const where = [named ?? [], stages]
    .flat()
    .map(({ key, name }) => ({ key, name }))
    .sort((one, other) => +playsAt(other, said, on, whole) - +playsAt(one, said, on, whole))[0];
  const isThere = !!where && playsAt(where, said, on, whole);
  const place = named || isThere ? where : undefined;
  const isSeated = hasTable(plan, on);
  const lasts = lengthSaid(whole);
  const found = {
    ...(lasts && { lasts }),
    ...(place && { place, isThere, isSeated }),
    ...(!isWish(all) && { isBooked: true as const }),
    ...((isBeforeDinner(whole) || isDinedAfter(plan, on, said + PLAYED)) && { isFirst: true }),
  };
  return { is: 'show', on, said, at: said, ...found };
}
