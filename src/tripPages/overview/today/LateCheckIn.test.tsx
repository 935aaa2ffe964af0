import { act, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { kv } from '@/platform/storage/kv';
import { openCalls } from '@/safety/watch/openCalls';
import { newWatchEvent } from '@/safety/watch/watchEvent';

import { usePageFrame } from '../../frame/usePageFrame';
import type { Overview } from '../overview.types';
import { useOverview } from '../useOverview';
import { needsLateCheckIn } from './LateCheckIn';

const Shown = ({ page }: { page: Overview }) => (
  <Text>{needsLateCheckIn(page) ? 'Help' : 'Over'}</Text>
);
function Page() {
  const frame = usePageFrame(false, true);
  const { page } = useOverview({ id: 8, type: 'user_trip', userId: 1 }, frame, {});
  return page && <Shown page={page} />;
}

test('after a trip, its page leads to help for as long as a call stands', async () => {
  session.store.setState({ user: { id: 1 } });
  await kv.set('open_sos:8', '{"sos":true}');
  const trip = {
    id: 8,
    type: 'user_trip',
    user_id: 1,
    state: 'planned',
    from_date: '2026-05-02',
    to_date: '2026-05-03',
    day_itineraries: [
      { id: 1, day_index: 1 },
      { id: 2, day_index: 2 },
    ],
  };
  scriptBackend({ 'GET /users/1/user_trip_preferences/8': [200, trip] });
  renderRouter({ index: Page });
  jest.useRealTimers();
  await screen.findByText('Help');
  const here = { latitude: 38.7, longitude: -9.1, accuracy: null };
  const allIsWell = newWatchEvent('check_in', { userId: 1, tripId: 8, dayIndex: 2 }, here);
  await act(() => openCalls.note({ ...allIsWell, ends: ['sos'] }));
  screen.getByText('Over');
});
