/*
 * Renders a small page around useOverview, in a router and over a scripted backend, and moves the
 * clock across a trip in Tokyo while the phone keeps New York time. What daysAtHand makes of the
 * page is printed as text, so each assertion reads the days as a traveller would be shown them.
 */
import { act, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { setTimeZone } from '@/core/tools/timeZone.testkit';
import { clock } from '@/platform/clock/clock';

import { usePageFrame } from '../frame/usePageFrame';
import type { Overview } from './overview.types';
import { daysAtHand } from './today/daysAtHand';
import { useOverview } from './useOverview';

const Shown = ({ page }: { page: Overview }) => (
  <Text>
    {daysAtHand(page)
      .map(({ when, daysUntilStart = '' }) => `${when} ${daysUntilStart}`)
      .join()}
  </Text>
);
function Page() {
  const frame = usePageFrame(false, true);
  const { page } = useOverview({ id: 7, type: 'user_trip', userId: 1 }, frame, {});
  return page && <Shown page={page} />;
}

test('a page that stays open at home goes by the calendar of the place', async () => {
  setTimeZone('America/New_York');
  session.store.setState({ user: { id: 1 } });
  // 14:50 UTC is 23:50 on 28 December in Tokyo, so the start on the 30th is two days off.
  const today = jest.spyOn(clock, 'today').mockReturnValue(new Date('2026-12-28T14:50Z'));
  const trip = {
    id: 7,
    type: 'user_trip',
    user_id: 1,
    state: 'planned',
    timezone: 'Asia/Tokyo',
    from_date: '2026-12-30',
    to_date: '2026-12-31',
    day_itineraries: [
      { id: 1, day_index: 1 },
      { id: 2, day_index: 2 },
    ],
  };
  scriptBackend({ 'GET /users/1/user_trip_preferences/7': [200, trip] });
  renderRouter({ index: Page });
  jest.useRealTimers();
  await screen.findByText('upcoming 2');
  for (const [date, shown] of [
    ['2026-12-28', /^tomorrow/],
    ['2026-12-29', /^today .*tomorrow/],
    ['2026-12-31', ''],
  ] as const) {
    // Ten past three UTC is ten past midnight of the next day in Tokyo, but still morning of the
    // same date in New York. So the 28th counts as the eve of the trip, the 29th as its first day,
    // and the 31st as 1 January, when nothing is at hand any more.
    today.mockReturnValue(new Date(`${date}T15:10Z`));
    await act(() => clock.advance(60_000));
    screen.getByText(shown);
  }
});
