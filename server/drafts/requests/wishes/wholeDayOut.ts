import { windowsOn } from '../../../planner/guide/openHours';
import { frameIn } from '../../../trips/hours/stopEntries';
import { foundOn, guidePlace, standingOf } from '../../orders/apply/found';
import type { Order, Place, Read, What } from '../../orders/order';
import { isAbout } from '../../orders/questionTopics';
import { isOut } from '../../orders/making/placeMeant';
import { isSight, says, type Token } from '../../orders/token';
import type { Plan } from '../../plan';
import { isDayTrip } from '../../hours/whatStays';
import type { Heard, Wording } from '../message';
import { placesIn } from './lightSaid';

/** So much longer they stay where they want to spend a whole day, if that is so near, and open as late. */
const [LONGER, FARTHEST, LATE] = [120, 90, 1050];

function isWorthIt(place: Place, plan: Plan): boolean {
  const found = guidePlace(place);
  if (found?.type !== 'day_trip' || standingOf(plan, place)) return false;
  const date = plan.days[0]?.record.date ?? null;
  const isLate = windowsOn(found.place, frameIn(date, 6)).some(([, closes]) => closes >= LATE);
  return isLate && found.place.travel_minutes <= FARTHEST;
}

function isShore(what: What): boolean {
  if (typeof what !== 'object' || 'meal' in what) return false;
  if ('kind' in what) return /^(?:beach|sea|lake|island)$/.test(what.kind);
  const found = guidePlace(what.place);
  const isThere = found?.type === 'sight' && /^(?:beach|island|lake)$/.test(found.place.kind);
  return found?.type === 'day_trip' || isThere;
}

function isBeach(what: What): boolean {
  if (typeof what !== 'object' || 'meal' in what) return false;
  if ('kind' in what) return /^(?:beach|sea)$/.test(what.kind);
  const found = guidePlace(what.place);
  return found?.type === 'sight' && found.place.kind === 'beach';
}

/** "Potsdam and nothing else", "a day trip to Tivoli instead of Rome" */
function isOnlyOut(own: Token[]): boolean {
  const [place, ...more] = own.filter(isSight);
  const isAlone = !!place && isOut(place) && !more.length;
  const isInstead = own.some(({ is }, at) => is === 'instead' && own[at + 1]?.is === 'town');
  return isInstead || (isAlone && says(own, 'only'));
}

/** "Could we spend Wednesday by the sea?", "Thursday by the sea", and not "the beach on Thursday". */
function isSpentThere({ said, text, language }: Wording): boolean {
  const own = said.filter(({ is }) => is !== '-');
  const isBy = own.some(({ is }, at) => is === 'days' && own[at + 1]?.is === 'latest');
  return (
    (isBy || isOnlyOut(own) || isAbout(text, 'spendDay', language)) &&
    !says(own, 'part', 'hour', 'length')
  );
}

/** "火曜日は海で過ごしたい", "den Dienstag am Meer verbringen": they want to be there, whatever else was heard. */
export function spentThere(read: Read, { text, language, plan }: Heard): Read {
  const said = read.said.flat();
  const isHeard = 'orders' in read && read.orders.some(({ do: deed }) => deed === 'put');
  const days = said.filter(({ is }) => is === 'days');
  const shores = said.flatMap(({ is, value }): What[] => {
    // "Hallstatt statt der Stadt": nobody knows a place of that name.
    const isUnknown = is === 'place' && 'ask' in read;
    const what =
      is === 'kind' ? { kind: value as string } : isUnknown ? { place: value as Place } : null;
    return what && isShore(what) ? [what] : [];
  });
  const on = days[0]?.value as number[] | undefined;
  const isAll = shores.length === 1 && days.length === 1 && on?.length === 1;
  if (isHeard || !isAll || !isSpentThere({ said, text, language, plan })) return read;
  const orders: Order[] = [{ do: 'put', days: on!, what: shores }];
  return { said: read.said, isInstead: read.isInstead, on: on!, orders };
}

const isOneDay = (said: Token[]) =>
  says(said, 'all') || said.some(({ is, value }) => is === 'span' && value === 1);

/**
 * "A day in Sintra" is more than its palace: there is time for the town, and they have lunch there. Who spends a day by the
 * sea has nothing else on it.
 */
export const withWholeDayOut = (orders: Order[], own: Wording): Order[] => {
  const isSpent = isSpentThere(own);
  const isWhole = isSpent || isOneDay(own.said);
  return orders.flatMap((order): Order[] => {
    const [what] = order.do === 'put' && order.what.length === 1 ? order.what : [];
    if (!isWhole || order.do !== 'put' || !what) return [order];
    const place = typeof what === 'object' && 'place' in what ? what.place : null;
    const isLonger = place && isWorthIt(place, own.plan);
    const longer: Order[] = isLonger ? [{ do: 'stay', days: null, what: [what], by: LONGER }] : [];
    const { days } = order;
    if (!isSpent || days?.length !== 1 || order.when || !isShore(what)) return [order, ...longer];
    const rest = { do: 'drop', days, what: ['all'], isForOther: true } satisfies Order;
    // "Thursday at the beach", where they are on one that day
    const beach: What = { kind: 'beach' };
    if (
      foundOn(own.plan, what, days).length ||
      (isBeach(what) && foundOn(own.plan, beach, days).length)
    )
      return [{ ...rest, but: [isBeach(what) ? beach : what] }];
    return [{ do: 'put', days, what: [what] }, { ...rest, but: [what] }, ...longer];
  });
};

/** "We've been to Oxford, so we'd rather stay in London that day": there is something to see there instead. */
export function stayingInTown(read: Read, { text, language, plan }: Heard): Read {
  const said = read.said.flat();
  const places = placesIn(read);
  const [old, ...more] = places.flatMap((place) => foundOn(plan, { place }, null));
  const isOut = !!old && !more.length && isDayTrip(old.entry) && places.length === 1;
  const town = isOut && plan.days[old.at]!.record.trip_region?.split(', ')[0];
  const isThere =
    isAbout(text, 'stayInTown', language) ||
    (isAbout(text, 'stayIn', language) &&
      said.some(({ is, value }) => is === 'town' && value === town));
  if (!isOut || !isThere) return read;
  const [days, what] = [[old.at], [{ place: places[0]! }]];
  const orders: Order[] = [
    { do: 'put', days, what: [{ kind: 'stop' }], instead: what },
    { do: 'ease', days, like: 'full', part: 'afternoon' },
  ];
  return { said: read.said, isInstead: read.isInstead, on: days, orders };
}
