import type { TrackingMatchChange, TrackingMatchResult } from '../../src/records/conciergeRun';
import { accountsOf } from '../accounts/accounts';
import type { Backend } from '../core/backend';
import { addDays, daysFromTo } from '../planner/guide/calendar';
import { currencyFor } from '../planner/guide/money';
import { tripsOf, type StoredTrip } from '../trips/trips';
import { leftToBook } from './leftToBook';
import { isOutdated } from './priceHistory';
import { routeOf } from './route';
import { isSetUp, runsOf } from './runs';
import { setupsOf } from './setups';
import { titleOf } from './titleOf';
import type { StoredTracking, Tracked } from './tracked';
import { type TripTracking, isToBook, trackingsFor } from './trackingsFor';
import { hasRoomForTracking } from './trackingLimit';
import { trackingsOf } from './trackings';

const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

/** The traveller has found the same by hand. */
function isAlike(own: Tracked, { tracked }: TripTracking): boolean {
  if (own.kind === 'hotel' && tracked.kind === 'hotel')
    return own.hotel_id === tracked.hotel_id && own.checkin === tracked.checkin;
  if (own.kind !== 'flight' || tracked.kind !== 'flight') return false;
  return routeOf(own) === routeOf(tracked) && own.depart_date === tracked.depart_date;
}

/** What has changed in the trip changes in its tracking; what the traveller chose there stays. */
function carryOver(own: Tracked, before: Tracked, now: Tracked): Tracked {
  const known = before as unknown as Record<string, unknown>;
  const changes = Object.fromEntries(
    Object.entries(now).filter(([field, value]) => !isSame(value, known[field])),
  );
  const next = { ...own, ...changes };
  const isParty = Object.keys(changes).every((field) =>
    ['adults', 'children_ages', 'rooms'].includes(field),
  );
  if (next.kind === 'hotel' && 'hotel_id' in changes) return { ...next, room_name: '', board: '' };
  if (next.kind !== 'flight' || isParty) return next;
  // That flight leaves on its own day, and old airports belong to the old place.
  const places = ['origin', 'destination'].filter((end) => end in changes);
  const spots = places.flatMap((end) =>
    ['iata', 'lat', 'lng'].map((part) => [`${end}_${part}`, null]),
  );
  return { ...next, ...Object.fromEntries(spots), flight_numbers: [] };
}

const ofTrip = (backend: Backend, { id, owner }: StoredTrip) =>
  trackingsOf(backend)
    .ofOwner(owner!)
    .filter(({ tripId }) => tripId === id);

/** Chosen by hand for the trip as it was before it moved. */
const isLeftBehind = ({ slot, tripStart, tracked }: StoredTracking, { record }: StoredTrip) =>
  !slot &&
  tracked.kind !== 'cruise' &&
  !!tripStart &&
  !!record.from_date &&
  tripStart !== record.from_date;

/** The same so many days later. */
function later(tracked: Tracked, days: number): Tracked {
  if (tracked.kind === 'cruise') return tracked;
  if (tracked.kind === 'hotel') {
    const { checkin, checkout } = tracked;
    return { ...tracked, checkin: addDays(checkin, days), checkout: addDays(checkout, days) };
  }
  const { depart_date, return_date: back } = tracked;
  return {
    ...tracked,
    depart_date: addDays(depart_date, days),
    return_date: back && addDays(back, days),
    flight_numbers: [],
  };
}

/** Brings the trackings of a trip in line with it. The first time, that sets them up. */
export function matchTrip(backend: Backend, trip: StoredTrip): TrackingMatchResult {
  const [trackings, setups] = [trackingsOf(backend), setupsOf(backend)];
  const account = accountsOf(backend).get(trip.owner!)!;
  const currency = currencyFor(account.user.preferred_currency);
  const setup = setups.get(trip.id);
  const wanted = trackingsFor(backend, trip);
  const changes: TrackingMatchChange[] = [];
  const note = (action: string, { tracked }: Pick<StoredTracking, 'tracked'>, reason?: string) =>
    changes.push({ action, label: titleOf(tracked), reason });

  const { from_date: tripStart } = trip.record;
  const all = ofTrip(backend, trip).map((own) => {
    if (!isLeftBehind(own, trip)) return own;
    const tracked = later(own.tracked, daysFromTo(own.tripStart!, tripStart!));
    const next = { ...own, tracked, tripStart, since: backend.now(), noticed: null };
    note('updated', next);
    return trackings.put(next);
  });

  const applied = wanted.filter((wish) => {
    const { slot, tracked } = wish;
    const before = setup.applied.find((one) => one.slot === slot);
    const own =
      all.find((tracking) => tracking.slot === slot) ??
      (before
        ? undefined
        : all.find((tracking) => !tracking.slot && isAlike(tracking.tracked, wish)));
    const since = backend.now();
    if (own && before && !isSame(before.tracked, tracked)) {
      const next = carryOver(own.tracked, before.tracked, tracked);
      note('updated', trackings.put({ ...own, tracked: next, since, noticed: null }));
    } else if (own) {
      note('kept', trackings.put({ ...own, slot }));
    } else if (!before) {
      if (!hasRoomForTracking(backend, account)) {
        note('failed', { tracked }, 'tracking_limit');
        return false;
      }
      const owned = { owner: account.id, tripId: trip.id };
      note('added', trackings.add({ ...owned, since, currency, tracked, slot }));
    }
    return true;
  });
  const slots = new Set(wanted.map(({ slot }) => slot));
  for (const tracking of all) {
    if (!tracking.slot || slots.has(tracking.slot) || isOutdated(tracking, backend.now())) continue;
    trackings.remove(tracking.id);
    note('retired', tracking);
  }
  setups.put({ ...setup, applied, isLimited: applied.length < wanted.length });
  const count = (action: string) => changes.filter((change) => change.action === action).length;
  const actions = ['kept', 'updated', 'added', 'retired', 'failed'] as const;
  return {
    summary: Object.fromEntries(actions.map((action) => [action, count(action)])),
    changes,
  };
}

/** Nobody asks any more what a flight or a night costs that is paid for. */
export function endBooked(backend: Backend, owner: number): void {
  const [trackings, setups] = [trackingsOf(backend), setupsOf(backend)];
  const change = (own: StoredTracking, tracked: Tracked | null) => {
    if (!tracked) trackings.remove(own.id);
    else if (!isSame(tracked, own.tracked))
      trackings.put({ ...own, tracked, since: backend.now(), noticed: null });
  };
  const trips = tripsOf(backend)
    .ofOwner(owner, 'user_trip')
    .filter((trip) => isToBook(backend, trip));
  const followsTrip = ({ slot, tripId }: StoredTracking) =>
    !!slot && trips.some(({ id }) => id === tripId);
  for (const own of trackings.ofOwner(owner).filter((one) => !followsTrip(one))) {
    const left = leftToBook(backend, owner, own.tracked);
    // Nobody knows for whom a price is tracked that the traveller has chosen by hand.
    const isForSome =
      left && 'adults' in left && left.adults !== (own.tracked as typeof left).adults;
    if (!isForSome) change(own, left);
  }
  for (const trip of trips) {
    const setup = setups.get(trip.id);
    const wanted = new Map(trackingsFor(backend, trip).map((one) => [one.slot, one]));
    const own = ofTrip(backend, trip);
    const applied = setup.applied.flatMap((before) => {
      const next = wanted.get(before.slot);
      for (const one of own.filter(({ slot }) => slot === before.slot))
        change(one, next ? carryOver(one.tracked, before.tracked, next.tracked) : null);
      return next ?? [];
    });
    setups.put({ ...setup, applied });
  }
}

/** Whether the trackings of a trip are behind it, and whether it lacks some. */
export function driftOf(backend: Backend, trip: StoredTrip) {
  if (!isToBook(backend, trip)) return { isStale: false, isMissing: false };
  const { applied, isLimited } = setupsOf(backend).get(trip.id);
  const wanted = trackingsFor(backend, trip);
  const all = ofTrip(backend, trip);
  const live = new Set(all.map(({ slot }) => slot));
  const now = new Map(wanted.map(({ slot, tracked }) => [slot, tracked]));
  const isStale =
    all.some((own) => isLeftBehind(own, trip)) ||
    applied.some(({ slot, tracked }) => live.has(slot) && !isSame(now.get(slot), tracked));
  const known = new Set(applied.map(({ slot }) => slot));
  const hasRoom = !isLimited || hasRoomForTracking(backend, accountsOf(backend).get(trip.owner!)!);
  const isMissing =
    isSetUp(runsOf(backend).ofTrip(trip.id)) && wanted.some(({ slot }) => !known.has(slot));
  return { isStale, isMissing: isMissing && hasRoom };
}
