import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';

import { GuideDeparturesScreen } from './GuideDeparturesScreen';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const DAY = 86_400_000;

test('who was last heard of yesterday doesn’t seem to be heard of today', async () => {
  const checkedIn = (name: string, daysAgo: number) => {
    const at = new Date(clock.now() - daysAgo * DAY);
    at.setHours(10, 33);
    return { name, checked_in_at: at.toISOString(), location_name: 'Hotel Mundial' };
  };
  const travelers = [checkedIn('Ana', 1), checkedIn('Yuki', 0)];
  const group = { id: 1, name: 'Lisbon', last_checkin_at: travelers[0].checked_in_at, travelers };
  await session.signIn('token', { id: 1, full_name: 'Marta' });
  scriptBackend({ 'GET /api/mobile/guide_departures': [200, { departures: [group] }] });
  render(<GuideDeparturesScreen />);
  await act(() => clock.advance(100));
  screen.getByText(/last check-in 10:33 · \w+ \d+/);
  fireEvent.press(screen.getByRole('button', { name: /^Check-ins/ }));
  screen.getByText(/^Checked in 10:33 · \w+ \d+.* · Hotel Mundial$/);
  screen.getByText('Checked in 10:33 · Hotel Mundial');
});
