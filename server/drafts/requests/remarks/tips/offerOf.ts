import { entriesOf } from '../../../../trips/hours/dayEntries';
import { knownPlace } from '../../../../trips/hours/stopEntries';
import { foundOn } from '../../../orders/apply/found';
import type { Days, Meal, Order, Part, Place } from '../../../orders/order';
import { keysOn, cityOfDay, visitsOf, type Plan } from '../../../plan';
import { parseWindow } from '../../../../planner/guide/openHours';
import { cityOf } from '../../../../planner/guide/places';
import { says } from '../../../orders/token';
import { valueOf, type Named, type Question } from '../asked';
import type { Sought, Spot } from './soughtIn';

interface Proposed {
  place: Spot;
  order: Order;
  /** "Shall I add Giolitti to day 3?" */
  says: string;
}

/** So many are tried. */
const MOST = 4;
const EVENING = 960;

const partOf = { lunch: 'afternoon', dinner: 'evening' } as const;

/** Some taverns close in the afternoon. */
const isForDinner = ({ hours }: Spot) =>
  hours === 'always' ||
  Object.values(hours)
    .flat()
    .some((window) => parseWindow(window)[1] > EVENING + 180);

/** For which meal a table is proposed, and on which day: where none is planned yet, or else near what they asked about. */
function mealFor(question: Question, place: Spot, near: Named | null): [Meal, Days] {
  const { plan, tokens } = question;
  const isEvening = valueOf(tokens, 'part') === 'evening';
  const asked = valueOf<Meal>(tokens, 'meal') ?? (isEvening ? 'dinner' : undefined);
  const at = valueOf<number[]>(tokens, 'days')?.[0] ?? near?.at;
  if (at !== undefined) {
    const entry = entriesOf(plan.days[at]!).find(({ stop }) => stop && stop.name === near?.name);
    return [asked ?? ((entry?.from ?? 0) < EVENING ? 'lunch' : 'dinner'), [at]];
  }
  const meal = asked ?? (isForDinner(place) ? 'dinner' : 'lunch');
  const there = plan.days.flatMap((day, on) =>
    cityOfDay(day) === cityOf(place.id) ? foundOn(plan, { meal }, [on]) : [],
  );
  const open = there.find(({ entry }) => !entry.stop) ?? there[0];
  return [meal, open ? [open.at] : null];
}

/** "What could we do instead of the Prater?" */
const givenUp = ({ tokens }: Question): Place[] =>
  tokens.flatMap(({ is, case: role, value }) =>
    is === 'place' && role === 'instead' ? (value as Place) : [],
  );

function orderFor(question: Question, place: Spot, sought: Sought, near: Named | null): Order {
  const what = [{ place: { key: `d:${place.id}`, name: place.name } }];
  if (sought.isMeal) {
    const [meal, days] = mealFor(question, place, near);
    return { do: 'put', what, days, when: { part: partOf[meal] } };
  }
  const { tokens } = question;
  const days = valueOf<number[]>(tokens, 'days') ?? (near?.at === undefined ? null : [near.at]);
  const isNightly = 'kind' in place && place.kind === 'nightlife';
  const isEarly = says(tokens, 'breakfast');
  const part = isNightly ? 'evening' : isEarly ? 'forenoon' : valueOf<Part>(tokens, 'part');
  const instead = givenUp(question);
  return {
    do: 'put',
    what,
    days,
    ...(part && { when: { part } }),
    ...(instead.length && { instead: instead.map((given) => ({ place: given })) }),
  };
}

/** The sights that have left the plan, by their names. */
export function sightsLost(before: Plan, after: Plan): string[] {
  const left = keysOn(...after.days);
  return before.days
    .flatMap(visitsOf)
    .filter((stop) => !left.includes(stop.stop_key) && knownPlace(stop)?.type !== 'restaurant')
    .map(({ name }) => name ?? '');
}

/** What a day has given for something new: null where that is more than a table, or what was to go. */
export function givenFor(
  { id }: Spot,
  before: Plan,
  after: Plan,
  unwanted: Place[] = [],
): string[] | null {
  const gone = before.days.flatMap((day, at) => {
    const left = keysOn(after.days[at]!);
    return visitsOf(day).filter(
      ({ stop_key }) => !left.includes(stop_key) && stop_key !== `d:${id}`,
    );
  });
  const isMeant = (key?: string | null) => unwanted.some((one) => one.key === key);
  return gone.every((stop) => isMeant(stop.stop_key) || knownPlace(stop)?.type === 'restaurant')
    ? gone.map(({ name }) => name ?? '')
    : null;
}

/** The first of these places that the plan has room for, and the question whether they want it. */
export function offerOf(
  question: Question,
  places: Spot[],
  sought: Sought,
  near: Named | null,
): Proposed | null {
  const { plan, words } = question;
  for (const place of places.slice(0, MOST)) {
    const order = orderFor(question, place, sought, near);
    const after = question.tried(order);
    const lost = after && givenFor(place, plan, after, givenUp(question));
    const at = after?.days.findIndex((day) =>
      visitsOf(day).some(({ stop_key }) => stop_key === `d:${place.id}`),
    );
    // "Are there any concerts on Wednesday?" isn't answered by one on Monday.
    const isThen = at !== undefined && at >= 0 && (!order.days || order.days.includes(at));
    if (!lost || !isThen) continue;
    const told = { place: place.name, day: at + 1 };
    const says = lost.length
      ? words.say('offer_instead', { ...told, places: words.list(lost) })
      : words.say('offer_add', told);
    return { place, order: { ...order, days: [at] }, says };
  }
  return null;
}
