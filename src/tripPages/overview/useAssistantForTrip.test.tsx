/*
 * Mounts the hook for two trips of one's own, one long past and one that began yesterday, lets its
 * delay run out on the test clock, and checks that a download was asked for once, with the start
 * date of the second.
 */
import { act, renderHook } from '@testing-library/react-native';

import * as automatic from '@/assistant/autoDownload';
import { clock } from '@/platform/clock/clock';
import { dateAfter, localToday } from '@/trips/facts/tripDates';

import type { Overview } from './overview.types';
import { useAssistantForTrip } from './useAssistantForTrip';

test('the page of a trip under way may bring an assistant, and that of an old one brings none', async () => {
  const ask = jest.spyOn(automatic, 'maybeAutoDownloadAssistant').mockResolvedValue('started');
  // With three days added below, the old trip ended 297 days ago, and the other runs until the day
  // after tomorrow.
  const [old, underWay] = [-300, -1].map((days) => dateAfter(localToday(), days)!);
  for (const from_date of [old, underWay]) {
    const trip = { type: 'user_trip', from_date, to_date: dateAfter(from_date, 3) };
    renderHook(useAssistantForTrip, { initialProps: { trip, isOwner: true } as Overview });
  }
  await act(() => clock.advance(30_000));
  expect(ask.mock.calls).toEqual([[underWay]]);
});
