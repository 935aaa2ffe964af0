/*
 * Checks where the means of travel for a day come from: the trips kept on the phone first, the
 * backend only for a day they don't know. The backend is scripted, so a test can tell a wrong
 * endpoint from a right one by the answer, or see that no request was made.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import type { TripKind } from '@/records/trip';
import type { DayCardPage } from '@/trips/cardPage.types';
import { recentTrips } from '@/trips/open/recentTrips';

import { placeOnPage } from './appNavigation';
import { knownMeansOfDay, meansOfDay } from './meansOfDay';

test('the day of a shared plan that nobody keeps is not taken for one of another trip', async () => {
  // Both kinds of trip have a day 7, with different means, so a guess at the kind would show as
  // "bike" or "car" instead of null.
  scriptBackend({
    'GET /day_itineraries/7': [200, { id: 7, transportation_mode: 'bike' }],
    'GET /user_day_itineraries/7': [200, { id: 7, transportation_mode: 'car' }],
  });
  const plan = { id: 12, type: 'public_trip', shareToken: 'abc' } as const;
  expect(await meansOfDay(plan, 7)).toBeNull();
  // Brings no days, so the means remain unknown; it only tells which kind of day to ask for.
  recentTrips.keep({ id: 12, type: 'public_trip', share_token: 'abc', public_source: 'trip' });
  expect(await meansOfDay(plan, 7)).toBe('bike');
});

test.each<TripKind>(['user_trip', 'public_trip'])(
  'the page of a day knows how one goes on that day of a %s',
  async (tripType) => {
    const day = { id: 8, transportation_mode: 'bike' };
    const trip = { id: 13, user_id: 3, share_token: 'def', day_itineraries: [day] };
    recentTrips.keep({ ...trip, type: tripType });
    // Holds just the fields that placeOnPage reads, hence the cast.
    const page = { trip, tripType, day } as unknown as DayCardPage;
    expect(await knownMeansOfDay(placeOnPage(page), day.id)).toBe('bike');
  },
);

test('a day without means of travel is not asked for', async () => {
  const { calls } = scriptBackend({});
  recentTrips.keep({ id: 14, type: 'trip', day_itineraries: [{ id: 9 }] });
  // The day is known and its means are null. Were they undefined, as for an unknown day, the
  // backend would be asked.
  expect(await meansOfDay({ id: 14, type: 'trip' }, 9)).toBeNull();
  expect(calls).toEqual([]);
});
