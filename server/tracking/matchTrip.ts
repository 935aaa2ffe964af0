import type { TrackingMatchChange, TrackingMatchResult } from '../../src/records/conciergeRun';
import { accountsOf } from '../accounts/accounts';
import type { Backend } from '../core/backend';
import { currencyFor } from '../planner/guide/money';
import type { StoredTrip } from '../trips/trips';
import { isOutdated } from './priceHistory';
import { routeOf } from './route';
import { setupsOf } from './setups';
import { titleOf } from './titleOf';
import type { StoredWatch, Watched } from './watched';
import { type TripWatch, isToBook, watchesFor } from './watchesFor';
import { hasRoomForWatch } from './watchLimit';
import { watchesOf } from './watches';

const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

/** The traveller has found the same by hand. */
function isAlike(own: Watched, { watched }: TripWatch): boolean {
  if (own.kind === 'hotel' && watched.kind === 'hotel')
    return own.hotel_id === watched.hotel_id && own.checkin === watched.checkin;
  if (own.kind !== 'flight' || watched.kind !== 'flight') return false;
  return routeOf(own) === routeOf(watched) && own.depart_date === watched.depart_date;
}

/** What has changed in the trip changes in its watch; what the traveller chose there stays. */
function carryOver(own: Watched, before: Watched, now: Watched): Watched {
  const known = before as unknown as Record<string, unknown>;
  const changes = Object.fromEntries(
    Object.entries(now).filter(([field, value]) => !isSame(value, known[field])),
  );
  const next = { ...own, ...changes } as Watched;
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
  watchesOf(backend)
    .ofOwner(owner!)
    .filter(({ tripId }) => tripId === id);

/** Brings the watches of a trip in line with it. The first time, that sets them up. */
export function matchTrip(backend: Backend, trip: StoredTrip): TrackingMatchResult {
  const [watches, setups] = [watchesOf(backend), setupsOf(backend)];
  const account = accountsOf(backend).get(trip.owner!)!;
  const currency = currencyFor(account.user.preferred_currency);
  const setup = setups.get(trip.id);
  const all = ofTrip(backend, trip);
  const wanted = watchesFor(backend, trip);
  const changes: TrackingMatchChange[] = [];
  const note = (action: string, { watched }: Pick<StoredWatch, 'watched'>, reason?: string) =>
    changes.push({ action, label: titleOf(watched), reason });

  const applied = wanted.filter((wish) => {
    const { slot, watched } = wish;
    const before = setup.applied.find((one) => one.slot === slot);
    const own =
      all.find((watch) => watch.slot === slot) ??
      (before ? undefined : all.find((watch) => !watch.slot && isAlike(watch.watched, wish)));
    const since = backend.now();
    if (own && before && !isSame(before.watched, watched)) {
      const next = carryOver(own.watched, before.watched, watched);
      note('updated', watches.put({ ...own, watched: next, since, noticed: null }));
    } else if (own) {
      note('kept', watches.put({ ...own, slot }));
    } else if (!before) {
      if (!hasRoomForWatch(backend, account)) {
        note('failed', { watched }, 'tracking_limit');
        return false;
      }
      const owned = { owner: account.id, tripId: trip.id };
      note('added', watches.add({ ...owned, since, currency, watched, slot }));
    }
    return true;
  });
  const slots = new Set(wanted.map(({ slot }) => slot));
  for (const watch of all) {
    if (!watch.slot || slots.has(watch.slot) || isOutdated(watch, backend.now())) continue;
    watches.remove(watch.id);
    note('retired', watch);
  }
  setups.put({ ...setup, applied, isLimited: applied.length < wanted.length });
  const count = (action: string) => changes.filter((change) => change.action === action).length;
  const actions = ['kept', 'updated', 'added', 'retired', 'failed'] as const;
  return {
    summary: Object.fromEntries(actions.map((action) => [action, count(action)])),
    changes,
  };
}

/** Nobody asks any more what a night costs that is paid for. */
export function endBooked(backend: Backend, trip: StoredTrip): void {
  const setup = setupsOf(backend).get(trip.id);
  const wanted = new Set(watchesFor(backend, trip).map(({ slot }) => slot));
  const isOver = ({ slot, watched }: TripWatch) => watched.kind === 'hotel' && !wanted.has(slot);
  const over = new Set(setup.applied.filter(isOver).map(({ slot }) => slot));
  if (!over.size) return;
  for (const { id, slot } of ofTrip(backend, trip))
    if (slot && over.has(slot)) watchesOf(backend).remove(id);
  const applied = setup.applied.filter(({ slot }) => !over.has(slot));
  setupsOf(backend).put({ ...setup, applied });
}

/** Whether the watches of a trip are behind it, and whether it lacks some. */
export function driftOf(backend: Backend, trip: StoredTrip) {
  if (!isToBook(backend, trip)) return { isStale: false, isMissing: false };
  const { applied, isLimited } = setupsOf(backend).get(trip.id);
  const wanted = watchesFor(backend, trip);
  const live = new Set(ofTrip(backend, trip).map(({ slot }) => slot));
  const now = new Map(wanted.map(({ slot, watched }) => [slot, watched]));
  const isStale = applied.some(
    ({ slot, watched }) => live.has(slot) && !isSame(now.get(slot), watched),
  );
  const known = new Set(applied.map(({ slot }) => slot));
  const hasRoom = !isLimited || hasRoomForWatch(backend, accountsOf(backend).get(trip.owner!)!);
  const isMissing = !!trip.record.arrival_from && wanted.some(({ slot }) => !known.has(slot));
  return { isStale, isMissing: isMissing && hasRoom };
}
