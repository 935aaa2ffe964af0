/*
 * Checks which run of nights belongs to each day when neighbouring days share a sleeping place.
 */
import type { DayItinerary } from '@/records/trip';

import { sleepNightsOf } from './sleepNights';

test('nights in a row at one place end where another place or no day is', () => {
  // The null becomes a bare name, which has no key. It yields null itself and cuts the run, so
  // night 6 stands alone although its key equals that of nights 2 to 4.
  const sleeps = ['d:1', 'd:2', 'd:2', 'd:2', null, 'd:2'];
  const days = sleeps.map((stop_key, i): DayItinerary => ({
    id: i + 1,
    day_number: i + 1,
    location_for_sleep: stop_key ? { stop_key } : 'Rome',
  }));
  const trip = { id: 1, day_itineraries: days };
  expect(days.map((day) => sleepNightsOf(trip, day))).toEqual([
    { nightFrom: 1, nightTo: 1, currentNight: 1 },
    { nightFrom: 2, nightTo: 4, currentNight: 2 },
    { nightFrom: 2, nightTo: 4, currentNight: 3 },
    { nightFrom: 2, nightTo: 4, currentNight: 4 },
    null,
    { nightFrom: 6, nightTo: 6, currentNight: 6 },
  ]);
});
