import { createStateStore } from '@/core/tools/createStateStore';
import type { Trip, TripListItem } from '@/records/trip';
import { tripKey, type TripRef } from '@/records/tripAddress';

import { isInWork } from '../facts/planRun';
import { onTripChanged } from './changedTrips';

interface News {
  /** The newest `updated_at` that any answer carried. */
  updatedAt: number;
  /** It was changed here, and no answer has told of that yet. */
  changed: boolean;
  /** It is planned, checked or replanned, as the last answer said. */
  inWork: boolean;
}

const NONE: News = { updatedAt: -Infinity, changed: false, inWork: false };
const heard = createStateStore<Partial<Record<string, News>>>({}, { name: 'tripNews' });

function put(trip: TripRef, change: Partial<News>): void {
  const key = tripKey(trip);
  const before = heard.state[key];
  const next = { ...NONE, ...before, ...change };
  const isNews = (Object.keys(NONE) as (keyof News)[]).some(
    (fact) => next[fact] !== before?.[fact],
  );
  if (isNews) heard.setState({ [key]: next });
}

/** How new each trip is as far as the phone knows, in this run of the app. */
export const tripNews = {
  /** Call with each record of a trip that the backend answers. */
  hear(trip: TripRef, record: Partial<Trip> | TripListItem): void {
    const before = tripNews.of(trip);
    const updatedAt = Date.parse(record.updated_at ?? '') || before.updatedAt;
    // It was asked for before the answer that is known.
    if (updatedAt < before.updatedAt) return;
    put(trip, {
      updatedAt,
      changed: before.changed && updatedAt === before.updatedAt,
      // A list says nothing of it.
      ...('state' in record && { inWork: isInWork(record) }),
    });
  },

  of: (trip: TripRef): News => heard.state[tripKey(trip)] ?? NONE,

  /** Whether there is more to see of a trip than its saved copy holds. */
  outdates(trip: TripRef, copy: Trip): boolean {
    const { updatedAt, changed, inWork } = tripNews.of(trip);
    return changed || inWork || isInWork(copy) || updatedAt > Date.parse(copy.updated_at ?? '');
  },

  onChange: heard.subscribeVoid,
};
onTripChanged((id) => put({ id, type: 'user_trip' }, { changed: true }));
