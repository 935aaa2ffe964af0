/*
 * Drives the sheet as a traveller would: each test renders the host, opens it through
 * openWatchOverMe and presses what is on screen, while a scripted backend answers. The store of
 * the sheet, the session and the network outlive a test, so they are set anew before each one.
 * Days pass either by advancing the clock or by mocking Date.now and making the app active again.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { dialog } from '@/core/ui/dialog';
import { setActive } from '@/platform/app/appState.node';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import { setNetwork } from '@/platform/network/network.node';
import { dateAfter, toLocalDateString } from '@/trips/facts/tripDates';

import { openWatchOverMe, watchSheet } from './openWatchOverMe';
import { WatchOverMeHost } from './WatchOverMeHost';
import './WatchOverMeSheet';

/**
 * Holds the ids of user 1 and trip 5: a trip with other ids would ask for addresses that the
 * script has no answer to.
 */
const PATH = '/users/1/user_trip_preferences/5';
const DAY = 86_400_000;
const here = { latitude: 38.7, longitude: -9.1, accuracy: 8 };

beforeEach(() => {
  watchSheet.replaceState(null);
  session.store.setState({ user: { id: 1 } });
  setNetwork({ connected: true, reachable: true });
  jest.spyOn(location, 'permission').mockResolvedValue('granted' as never);
  jest.spyOn(location, 'lastKnown').mockResolvedValue(here as never);
  jest.spyOn(location, 'current').mockResolvedValue(here as never);
});

test('who has looked at it before the trip finds the check-in there once the trip has begun', async () => {
  // The trip lasts just this one day, so advancing by 24 hours lands on its day 1. Closing only
  // sets open to false in the host, which keeps the sheet mounted; it has to work out the day anew
  // when it opens again.
  const tomorrow = dateAfter(toLocalDateString(clock.today()), 1)!;
  const trip = {
    id: 4,
    type: 'user_trip',
    user_id: 1,
    from_date: tomorrow,
    to_date: tomorrow,
  } as const;
  scriptBackend();
  render(<WatchOverMeHost />);
  act(() => openWatchOverMe(trip));
  await screen.findByText('Share Protection Link');
  expect(screen.queryByRole('button', { name: 'Check in now' })).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  await act(() => clock.advance(24 * 3_600_000));
  act(() => openWatchOverMe(trip));
  await screen.findByRole('button', { name: 'Check in now' });
});

/** Of a trip on which another phone of the traveller has given the last sign. */
function openSheet({ ago = 0, ...sign }: { at: number; isSos: boolean; ago?: number }) {
  session.store.setState({ user: { id: 1 } });
  jest.spyOn(location, 'permission').mockResolvedValue('granted' as never);
  jest.spyOn(location, 'lastKnown').mockResolvedValue(here as never);
  jest.spyOn(location, 'current').mockResolvedValue(here as never);
  // A trip of a single day, ago days back. With 0 it is under way; with 9 it is long over, and
  // only the open call makes the sheet fall back to its last day.
  const date = toLocalDateString(new Date(clock.now() - ago * DAY));
  const day = {
    id: 7,
    day_index: 1,
    recent_visited_location: here,
    recent_visited_location_updated_at: new Date(sign.at).toISOString(),
    recent_visited_location_sos: sign.isSos,
  };
  const trip = { id: 5, user_id: 1, from_date: date, to_date: date, day_itineraries: [day] };
  const backend = scriptBackend({
    [`GET ${PATH}`]: [200, trip],
    [`POST ${PATH}/nearest_stop.json`]: [200, { success: false }],
    [`POST ${PATH}/check_in.json`]: [200, { watchers: 1 }],
  });
  render(<WatchOverMeHost />);
  act(() => openWatchOverMe(trip));
  // The reset drops questions recorded earlier, which could otherwise satisfy toHaveBeenCalled.
  // The spy is handed out so that a test can press the buttons of the question itself.
  return { ...backend, asked: jest.spyOn(dialog, 'ask').mockReset() };
}

test.each([
  ['under way', 0],
  ['that is over', 9],
])(
  'whoever ends the call of their other phone on a trip %s sees that it has ended',
  async (_, ago) => {
    setNetwork({ connected: true, reachable: true });
    // Two calls of the same moment would be one.
    await clock.advance(1);
    // The call is a minute old, so the check-in that follows is clearly the newer sign. In the
    // second case this holds too, although the trip itself lies nine days back.
    const { names, asked } = openSheet({ at: clock.now() - 60_000, isSos: true, ago });
    await screen.findByText('Your SOS is still open');
    fireEvent.press(screen.getByRole('button', { name: 'Check in now' }));
    await waitFor(() => expect(asked).toHaveBeenCalled());
    // The last button is the one that goes on with the check-in: the request awaited next is sent
    // only after it.
    act(() => asked.mock.lastCall![0].buttons?.at(-1)?.onPress?.());
    await waitFor(() => expect(names()).toContain(`POST ${PATH}/check_in.json`));
    await waitFor(() => expect(screen.queryByText('Your SOS is still open')).toBeNull());
  },
);

test('a sheet that stays open for days knows which one it is, and keeps the way to help', async () => {
  const [begin, phone] = [clock.now(), Date.now()];
  const date = (days: number) => toLocalDateString(new Date(begin + days * DAY));
  // Days count from the start of the test and don't add up: 1, then 2, then 5 means day five, not
  // day eight. Becoming active makes the sheet look at the time again.
  const lookAgainAfter = (days: number) => {
    jest.spyOn(Date, 'now').mockReturnValue(phone + days * DAY);
    act(() => setActive(true));
  };
  const { calls } = scriptBackend({
    [`GET ${PATH}`]: [200, { id: 5 }],
    [`POST ${PATH}/nearest_stop.json`]: [200, { success: false }],
    [`POST ${PATH}/check_in.json`]: [200, { watchers: 1 }],
  });
  const checkIn = async (dayIndex: number) => {
    fireEvent.press(await screen.findByRole('button', { name: 'Check in now' }));
    await screen.findByText(/^Checked in/);
    // Calls pile up over the test, so the newest is taken; the first would still carry day_index 1
    // at the second check-in.
    const sent = calls.findLast(({ name }) => name.endsWith('/check_in.json'));
    expect(sent?.body).toMatchObject({ day_index: dayIndex });
  };
  render(<WatchOverMeHost />);
  act(() => openWatchOverMe({ id: 5, user_id: 1, from_date: date(1), to_date: date(2) }));
  // Waits for the loaded sheet first, as the missing SOS button would prove nothing on an empty
  // screen.
  await screen.findByText('Watch Over Me');
  expect(screen.queryByText('Hold for SOS')).toBeNull();

  lookAgainAfter(1);
  await screen.findByText('Hold for SOS');
  await checkIn(1);
  lookAgainAfter(2);
  // Yesterday's check-in must be gone before the next one, or checkIn(2) would find the old text
  // and not wait for its own.
  expect(screen.queryByText(/^Checked in/)).toBeNull();
  await checkIn(2);
  // The trip ended on day 2, so there is no day of travel left; the sheet holds on to the last one
  // it showed, and with it the SOS button.
  lookAgainAfter(5);
  screen.getByText('Hold for SOS');
  expect(screen.queryByText(/^Checked in/)).toBeNull();
});

test('a call for help is not ended without asking, also where the clock of the phone is behind', async () => {
  // Offline before the sheet opens, and openSheet leaves the network alone, so the call stays
  // saved and unsent.
  setNetwork({ connected: false });
  // The last sign is a check-in dated an hour ahead of this phone. By time alone the SOS raised
  // next would seem older than it, and so already ended.
  const { asked } = openSheet({ at: clock.now() + 3_600_000, isSos: false });
  fireEvent(await screen.findByRole('button', { name: 'Hold for SOS' }), 'pressIn');
  // Has to cover the hold and the time in which the call can be undone, since the panel shows no
  // outcome while the state is 'raised'.
  await act(() => clock.advance(7000));
  await screen.findByText('SOS saved — NOT yet sent');
  fireEvent.press(screen.getByRole('button', { name: /^Check in \(/ }));
  await act(() => clock.advance(10_000));
  expect(asked).toHaveBeenCalled();
});
