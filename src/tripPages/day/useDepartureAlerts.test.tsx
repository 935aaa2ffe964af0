import { act, renderHook, waitFor } from '@testing-library/react-native';

import { departureAlerts } from '@/companion/departures/departureAlerts';
import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';
import { dateAfter, localToday } from '@/trips/facts/tripDates';

import type { DayPage } from './day.types';
import { useDepartureAlerts } from './useDepartureAlerts';

test('whoever keeps the page of a day open is told when to leave on that day, and not before', async () => {
  scriptBackend({});
  const start = jest.spyOn(departureAlerts, 'start').mockResolvedValue(true);
  const date = dateAfter(localToday(), 4)!;
  const stop = { id: 1, name: 'Belém', latitude: 38.7, longitude: -9.2 };
  const day = { id: 5, day_index: 1, date, destinations: [stop] };
  const trip = { id: 7, from_date: date, to_date: date, day_itineraries: [day] };
  const page = { day, trip, canEdit: true, address: { id: 7, type: 'user_trip' } };
  const pageNow = () => ({ ...page, today: localToday() }) as unknown as DayPage;
  const { rerender } = renderHook(useDepartureAlerts, { initialProps: pageNow() });
  await act(() => clock.advance(0));
  for (const times of [0, 0, 0, 1]) {
    await act(() => clock.advance(86_400_000));
    rerender(pageNow());
    await act(() => clock.advance(0));
    await waitFor(() => expect(start).toHaveBeenCalledTimes(times));
  }
});
