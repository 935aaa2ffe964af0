import { act, renderHook, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';
import { newWaiting } from '@/core/outbox/newWaiting';
import { session } from '@/core/session/session';
import { openPins, showPins } from '@/pins/openPins';
import { placeOutbox } from '@/trips/edits/placeOutbox';
import { openPlaceSheet, usePlaceSheet } from '@/trips/edits/placeSheet';

import { usePageFrame } from '../frame/usePageFrame';
import { DayHeader } from './blocks/DayHeader';
import { DayRoute } from './blocks/DayRoute';
import { useDayPage } from './useDayPage';

const dayWith = (name: string, ...stops: string[]) => ({
  id: 5,
  day_index: 0,
  name,
  destinations: stops.map((stop) => ({ stop_key: stop, name: stop })),
});
const runWith = (...days: number[]) => ({
  run_id: 'a',
  state: 'running',
  started_at: clock.today().toISOString(),
  steps: [{ key: 'route', state: days.length ? 'done' : 'running', days }],
});

function Page() {
  const frame = usePageFrame(false);
  const address = { dayId: 5, trip: { id: 1, type: 'trip' as const }, stopIndex: null };
  const { page } = useDayPage(address, frame);
  return (
    page && (
      <>
        <DayHeader page={page} />
        <DayRoute page={page} />
      </>
    )
  );
}

const stops = () =>
  screen
    .getAllByLabelText(/Stop \d/)
    .map(({ props }) => props.accessibilityLabel.replace(/.*: /, ''));

test('a day that is rewritten while a traveller looks at it shows what has changed', async () => {
  const before = dayWith('Old plan', 'Castle', 'Museum', 'Harbour');
  const after = dayWith('New plan', 'Castle', 'Harbour', 'Gallery');
  const trip = (day: object, ...changed: number[]) =>
    [
      200,
      {
        id: 1,
        type: 'trip',
        state: 'planned',
        day_itineraries: [day],
        post_plan: runWith(...changed),
      },
    ] as const;
  scriptBackend({
    'GET /trips/1': [trip(before), trip(after, 0)],
    'GET /day_itineraries/5': [
      [200, before],
      [200, after],
    ],
    'GET /trips/1/status': [trip(before), ...Array(9).fill(trip(after, 0))],
  });
  const { unmount } = renderRouter({ index: Page });
  jest.useRealTimers();
  const wait = (ms: number) => act(() => clock.advance(ms));
  await wait(0);
  expect(stops()).toEqual(['Castle', 'Museum', 'Harbour']);

  await wait(3000);
  expect(stops()).toEqual(['Castle', 'Museum', 'Harbour', 'Gallery']);
  screen.getByText('Old plan');
  await wait(630);
  expect(stops()).toEqual(['Castle', 'Harbour', 'Gallery']);
  screen.getByText('New plan');
  expect(screen.queryByText('Updated')).toBeNull();
  await wait(270);
  screen.getByText('Updated');
  screen.getByText('Nuvi: reordered to save time');

  const sheet = renderHook(() => usePlaceSheet(5));
  act(() => openPlaceSheet(5, { kind: 'new' }));
  expect(sheet.result.current).not.toBeNull();
  showPins(5, { pinKey: 'a' });
  unmount();
  expect(sheet.result.current).toBeNull();
  expect(openPins.state[5]).toEqual({});
  jest.restoreAllMocks();
});

test('who opens a day has their changes of it sent before their time', async () => {
  session.store.setState({ user: { id: 1 } });
  const { names } = scriptBackend({
    'GET /trips/1': [[200, { id: 1, type: 'trip', state: 'planned', day_itineraries: [] }]],
    'GET /day_itineraries/5': [[200, dayWith('Plan', 'Castle')]],
    'DELETE /user_day_itineraries/5/stops/7': [[200, dayWith('Plan', 'Castle')]],
  });
  await placeOutbox.put({
    ...newWaiting('removal'),
    nextAttemptAt: clock.now() + 600_000,
    tripId: 1,
    tripType: 'trip',
    dayIndex: 0,
    request: { kind: 'remove', dayId: 5, tripDayDestinationId: 7 },
  });
  renderRouter({ index: Page });
  jest.useRealTimers();
  await act(() => clock.advance(0));
  expect(names()).toContain('DELETE /user_day_itineraries/5/stops/7');
});
