/*
 * Runs the check-in panel with its real hooks and outbox against a scripted backend, a network
 * that is switched by hand and a clock that moves only when told. The tests follow one press of
 * the button through its outcomes: heard by nobody, stored offline, held back by an open call for
 * help, and dropped because of a new one. Outbox and calls outlive a test, so those that leave
 * something behind clear it at their end.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { dialog } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';

import { checkInOutbox } from './checkIns';
import { CheckInPanel } from './CheckInPanel';
import { noteWatchers } from './lastWatchers';
import { raiseSos, undoSos } from './sos';
import type { UsedPlace } from './useOwnPlace';
import { useWatchEvents } from './useWatchEvents';
import { useWatchLink } from './useWatchLink';

/**
 * The place known when the panel opens. It differs from the one that locate finds, so a request
 * shows which of the two was sent.
 */
const before = { latitude: 38.6, longitude: -9.2, accuracy: null };
const fix = { latitude: 38.7, longitude: -9.1, accuracy: null };
const PATH = 'POST /users/1/user_trip_preferences/5';

const trip = { id: 5, user_id: 1, name: 'Lisbon' };

const traveller = { userId: 1, tripId: 5, dayIndex: 1 };

/**
 * Only the fields that these tests need are given, hence the cast. Each test can bring its own
 * locate, for example a slow one.
 */
function Panel({ locate = async () => fix }: Partial<UsedPlace>) {
  const events = useWatchEvents(traveller);
  const link = useWatchLink(trip);
  const place = { fix: before, locate } as unknown as UsedPlace;
  return (
    <CheckInPanel trip={trip} place={place} events={events} link={link} onCheckIn={() => {}} />
  );
}

test('a check-in tells where one is by now. If nobody hears of it, it says so and offers the link', async () => {
  session.store.setState({ user: { id: 1 } });
  setNetwork({ connected: true, reachable: true });
  // Two answers to the check-in: the first time nobody watches, the second time one person does.
  const { calls, names } = scriptBackend({
    [`${PATH}/check_in.json`]: [0, 1].map((watchers) => [200, { watchers }] as const),
    [`${PATH}/enable_watch_over_me.json`]: [
      200,
      { success: true, watch_over_me_url: 'https://velmora.example/watch/a' },
    ],
  });
  render(<Panel />);
  fireEvent.press(screen.getByRole('button', { name: 'Check in now' }));
  await screen.findByText(/nobody gets updates on this trip yet/);
  // The place is the one found after the press, not the one the panel opened with.
  expect(calls.at(-1)?.body).toMatchObject({ latitude: fix.latitude, ends_sos: [] });
  expect(screen.queryByText(/your location was shared/)).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: 'Share Protection Link' }));
  await act(() => clock.advance(0));
  expect(names()).toContain(`${PATH}/enable_watch_over_me.json`);

  // Within these ten seconds the second answer arrives, and its one watcher turns the warning into
  // the success banner.
  await act(() => clock.advance(10_000));
  await screen.findByText('Checked in — your location was shared.');
});

test('offline, it already says that nobody will hear of a check-in', async () => {
  session.store.setState({ user: { id: 1 } });
  setNetwork({ connected: false });
  // The phone remembers that the last sign reached nobody, which is all it can go by without a
  // network.
  noteWatchers(5, 0);
  render(<Panel />);
  fireEvent.press(await screen.findByRole('button', { name: /^Check in \(/ }));
  await screen.findByText(/^Saved/);
  screen.getByText(/^Nobody gets updates on this trip yet/);
  // Otherwise the stored check-in would still wait in the next test.
  await act(() => checkInOutbox.discard(() => true));
});

test('a call for help from another phone of theirs is not ended without asking', async () => {
  session.store.setState({ user: { id: 1 } });
  setNetwork({ connected: true, reachable: true });
  const { calls, names } = scriptBackend({
    'GET /users/1/user_trip_preferences/5': [
      200,
      { ...trip, calls_for_help: { before: false, now: true } },
    ],
    [`${PATH}/check_in.json`]: [200, { watchers: 1 }],
  });
  // The dialog is replaced by a mock that does nothing, so the test can look at the requests
  // before it answers.
  const asked = jest.spyOn(dialog, 'ask').mockImplementation();
  render(<Panel />);
  fireEvent.press(screen.getByRole('button', { name: 'Check in now' }));
  await waitFor(() => expect(asked).toHaveBeenCalled());
  expect(names()).not.toContain(`${PATH}/check_in.json`);

  // The second button is the one that agrees. Its handler is called by hand.
  const [, yes] = asked.mock.calls[0][0].buttons!;
  await act(async () => yes.onPress!());
  await screen.findByText('Checked in — your location was shared.');
  // Only the call marked true is ended. The one marked false is already over and isn't named.
  expect(calls.at(-1)?.body).toMatchObject({ ends_sos: ['now'] });
});

test('whoever calls for help while their place is looked for does not check in any more', async () => {
  session.store.setState({ user: { id: 1 } });
  setNetwork({ connected: false });
  scriptBackend();
  // Finding the place takes 4000 ms, and the call for help comes after 2000 ms, in the middle of
  // it.
  render(<Panel locate={() => clock.wait(4000).then(() => fix)} />);
  fireEvent.press(screen.getByRole('button', { name: /^Check in \(/ }));
  await act(() => clock.advance(2000));
  await act(() => raiseSos(traveller, fix));
  await act(() => clock.advance(2000));
  // The place has been found by now, but the check-in was given up before it reached the outbox.
  expect(await checkInOutbox.read()).toEqual([]);
  await act(() => undoSos(5));
});
