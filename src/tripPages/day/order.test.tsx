import { act, fireEvent, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';

import { usePageFrame } from '../frame/usePageFrame';
import { DayRoute } from './blocks/DayRoute';
import { DayView } from './DayView';
import { useDayPage } from './useDayPage';

const TRIP = '/users/1/user_trip_preferences/7';
const DAY = '/user_day_itineraries/5';

const written = (from: number) => ({ visit: { from, to: from + 60, is_written: true } });
const stops = [
  { name: 'Castle' },
  { name: 'Museum', ...written(600) },
  { name: 'Harbour', ...written(900) },
  { name: 'Station', types: ['train_station'] },
  { name: 'Gallery' },
  { name: 'Park' },
  { name: 'Hotel' },
].map((stop, i) => ({ ...stop, id: i, stop_key: stop.name, trip_day_destination_id: i + 1 }));
const day = { id: 5, day_index: 0, destinations: stops, stay: { stop_key: 'Hotel' } };
const inOrder = [1, 3, 2, 4, 6, 5, 7];

const address = {
  dayId: 5,
  trip: { id: 7, type: 'user_trip', userId: 1 },
  stopIndex: null,
} as const;

function Page() {
  const frame = usePageFrame(false);
  const { page } = useDayPage(address, frame);
  return page && <DayRoute page={page} />;
}

const handle = (name: string) => screen.getByLabelText(name, { exact: true });
const placeOf = (name: string) => handle(name).props['aria-valuetext'];
const move = (name: string, way: 'up' | 'down') =>
  fireEvent(handle(name), 'accessibilityAction', {
    nativeEvent: { actionName: way === 'up' ? 'increment' : 'decrement' },
  });

test('stops change places between the stations and the night, and ✓ alone keeps that', async () => {
  session.store.setState({ user: { id: 1 } });
  const trip = { id: 7, type: 'user_trip', user_id: 1, state: 'planned', day_itineraries: [day] };
  const destinations = inOrder.map((row) => stops[row - 1]);
  const { calls } = scriptBackend({
    [`GET ${TRIP}`]: [200, trip],
    [`GET ${DAY}`]: [200, day],
    [`PATCH ${DAY}/reorder_destinations`]: [200, { ...day, destinations }],
  });
  renderRouter({ index: Page });
  jest.useRealTimers();
  await act(() => clock.advance(0));

  fireEvent.press(screen.getByLabelText('Edit'));
  expect(screen.queryByLabelText('Station', { exact: true })).toBeNull();
  expect(screen.queryByLabelText('Hotel', { exact: true })).toBeNull();
  move('Castle', 'down');
  expect(placeOf('Castle')).toBe('2 of 6');
  fireEvent.press(screen.getByLabelText('Cancel'));

  fireEvent.press(screen.getByLabelText('Edit'));
  expect(placeOf('Castle')).toBe('1 of 6');
  const missed = /10:00$/;
  expect(screen.queryByText(missed)).toBeNull();
  move('Harbour', 'up');
  screen.getByText(missed);
  move('Gallery', 'down');
  move('Gallery', 'down');
  expect(placeOf('Gallery')).toBe('6 of 6');

  await act(async () => fireEvent.press(screen.getByLabelText('Save')));
  expect(screen.queryByLabelText('Save')).toBeNull();
  screen.getByText(missed);
  await act(() => clock.advance(0));
  const sent = calls.filter(({ name }) => name.startsWith('PATCH'));
  expect(sent.map(({ body }) => body)).toEqual([
    expect.objectContaining({ trip_day_destination_ids: inOrder }),
  ]);
});

test('without a network and a copy the day stays, and says that its new order waits on the phone', async () => {
  session.store.setState({ user: { id: 1 } });
  const trip = { id: 7, type: 'user_trip', user_id: 1, state: 'planned', day_itineraries: [day] };
  scriptBackend({ [`GET ${TRIP}`]: [200, trip], [`GET ${DAY}`]: [200, day] });
  renderRouter({ index: () => <DayView address={address} /> });
  jest.useRealTimers();
  await act(() => clock.advance(0));
  await act(async () => setNetwork({ connected: false }));
  expect(screen.queryByText(/isn’t saved on your phone/)).toBeNull();

  fireEvent.press(screen.getByLabelText('Edit'));
  move('Castle', 'down');
  await act(async () => fireEvent.press(screen.getByLabelText('Save')));
  screen.getByText(/saved on this phone/);
  expect(screen.queryByText(/isn’t saved on your phone/)).toBeNull();
});
