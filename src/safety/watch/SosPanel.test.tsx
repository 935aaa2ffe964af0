/*
 * Runs the SOS panel with its real hooks and outbox against a scripted backend and a clock that is
 * moved by hand. Most tests hold the button, let the time for undoing pass, and read what the
 * panel says or what the outbox keeps. Between them they cover what the phone knows of the
 * watchers, where the place comes from, and calls that are left open. Each test starts offline
 * with user 1 signed in, and the queue is emptied after it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { dialog } from '@/core/ui/dialog';
import { setActive } from '@/platform/app/appState.node';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import { kv } from '@/platform/storage/kv';
import type { UserTrip } from '@/records/trip';

import { checkIn, checkInOutbox } from './checkIns';
import { noteWatchers } from './lastWatchers';
import { useIsCallOpen } from './openCalls';
import { sosOutbox } from './sosOutbox';
import { SosPanel } from './SosPanel';
import type { UsedPlace } from './useOwnPlace';
import { useWatchEvents } from './useWatchEvents';
import { useWatchLink } from './useWatchLink';

const traveller = { userId: 1, tripId: 5, dayIndex: 1 };
const fix = { latitude: 38.7, longitude: -9.1, accuracy: null };

/**
 * The trip as a list has it. Its missing link proves nothing, since the list may just not carry
 * it.
 */
const trip = { id: 5, user_id: 1, name: 'Lisbon' };
const linked = { ...trip, watch_over_me_url: 'https://velmora.example/a' };
/**
 * Its days are there, so it counts as fully loaded, and here a missing link means that there is
 * none.
 */
const loaded = { ...trip, day_itineraries: [{ id: 7 }] };

const nowhere = async () => null;

type Props = Partial<UsedPlace> & { found?: typeof fix | null; of?: UserTrip };

/**
 * The events belong to trip 5 whatever trip is passed. The other trip reaches only the link and
 * the question whether a call is open.
 */
function Panel({ found = fix, of = linked, ...more }: Props) {
  const events = useWatchEvents(traveller);
  const { isUnwatched, url } = useWatchLink(of);
  const place = {
    fix: found,
    // A function, unlike fix, so a test can have it answer something newer than what was last
    // rendered.
    newestFix: () => found,
    locate: async () => found,
    lastPlace: nowhere,
    search: nowhere,
    ...more,
  };
  return (
    <SosPanel
      userId={1}
      place={place as unknown as UsedPlace}
      events={events}
      isUnwatched={isUnwatched}
      hasLink={!!url}
      isCallOpen={useIsCallOpen(of)}
    />
  );
}

/**
 * The finger is lifted only after the clock has moved, so 1500 ms completes the hold and 100 ms
 * doesn't. The last step of 0 ms lets work that is already due run.
 */
const holdFor = async (ms: number) => {
  const button = await screen.findByRole('button', { name: 'Hold for SOS' });
  fireEvent(button, 'pressIn');
  await act(() => clock.advance(ms));
  fireEvent(button, 'pressOut');
  await act(() => clock.advance(0));
};

beforeEach(() => {
  session.store.setState({ user: { id: 1 } });
  setNetwork({ connected: false });
});
// The outbox is shared by all tests, and a call left in it would turn up in the next one.
afterEach(() => sosOutbox.discard(() => true));

// The number is what the phone noted the last time: 0 means that nobody heard, null that it
// doesn't know. In the first row the missing link outweighs it.
test.each([
  ['that nobody hears it', loaded, 0, /^No one gets alerts for this trip yet/],
  ['that nobody has heard the last sign', linked, 0, /^Last time, nobody was alerted/],
  ['of those who may have got the link since', linked, null, /^Alerts everyone watching over you/],
])('before a call, its panel tells %s', async (_, of, last, words) => {
  setNetwork({ connected: true, reachable: true });
  noteWatchers(5, last);
  render(<Panel of={of} />);
  await screen.findByText(words);
});

test('only who holds on calls for help, and can take it back', async () => {
  const { names } = scriptBackend();
  render(<Panel />);
  await holdFor(100);
  expect(await sosOutbox.read()).toEqual([]);
  await holdFor(1500);
  fireEvent.press(await screen.findByRole('button', { name: 'Undo' }));
  await screen.findByRole('button', { name: 'Hold for SOS' });
  expect(await sosOutbox.read()).toEqual([]);

  // Held again and not undone. After five seconds the undo is gone and the panel says that the
  // call is saved but not sent. The backend has been asked nothing in the whole test.
  await holdFor(1500);
  await act(() => clock.advance(5000));
  await screen.findByText('SOS saved — NOT yet sent');
  screen.getByRole('button', { name: 'Text a contact' });
  expect(names()).toEqual([]);
});

test('who begins to watch after a call has arrived changes what it says', async () => {
  setNetwork({ connected: true, reachable: true });
  // One answer for each sending: twice nobody watches, the third time one person does.
  const answers = [0, 0, 1].map((watchers) => [200, { watchers }] as const);
  const { calls } = scriptBackend({ 'POST /users/1/user_trip_preferences/5/sos.json': answers });
  render(<Panel />);
  await holdFor(1500);
  await act(() => clock.advance(5000));
  await screen.findByText('Nobody has been alerted');
  // The call is sent again by itself until somebody has been alerted.
  await act(() => clock.advance(20_000));
  await screen.findByText('SOS sent — your watchers have been alerted.');
  // Another minute brings no fourth request: with a watcher alerted, the repeating is over.
  await act(() => clock.advance(60_000));
  expect(calls).toHaveLength(3);
  // A repeat is the same call in all but the time of sending, so the backend can tell that it
  // isn't a new one.
  expect(calls[2].body).toEqual({ ...(calls[0].body as object), sent_at: expect.any(String) });
});

test('a panel that stays open over midnight still says that nobody was alerted', async () => {
  setNetwork({ connected: true, reachable: true });
  scriptBackend({ 'POST /users/1/user_trip_preferences/5/sos.json': [200, { watchers: 0 }] });
  render(<Panel />);
  await holdFor(1500);
  await act(() => clock.advance(5000));
  await screen.findByText('Nobody has been alerted');
  // Time stands still one day ahead: 86,400,000 ms are 24 hours.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 86_400_000);
  // As if the app came to the front again, when what depends on the day may be worked out anew.
  act(() => setActive(true));
  screen.getByText('Nobody has been alerted');
});

test('after a new start, a call for help is still shown as open until all is said to be well', async () => {
  // What an earlier run of the app would have left in storage. Nothing about this call is in
  // memory or in the outbox.
  await kv.set('open_sos:6', 'true');
  render(<Panel of={{ ...linked, id: 6 }} />);
  await screen.findByText('Your SOS is still open');
  screen.getByRole('button', { name: 'Call emergency services' });
  // The phone is offline, so this check-in only waits in the outbox. That is enough to show the
  // call as ended.
  await act(() => checkIn({ ...traveller, tripId: 6 }, fix, ['sos']));
  expect(screen.queryByText('Your SOS is still open')).toBeNull();
  // As if the backend refused it.
  await act(() => checkInOutbox.discard(() => true));
  // With the check-in gone, nothing has ended the call, and it must show as open again.
  screen.getByText('Your SOS is still open');
});

// Bad news is told only where the phone has grounds for it: a last count of 0, or a loaded trip
// without a link. Where it doesn't know, it says that the watchers haven't been reached yet.
test.each([
  ['with a link that somebody may have', linked, null, /has not reached your watchers yet/],
  ['after nobody was told last', linked, 0, /^No one gets alerts for this trip/],
  ['after two were told last', linked, 2, /has not reached your watchers yet/],
  ['of a trip without a link', loaded, null, /^No one gets alerts for this trip/],
  ['of a trip that is only on the list', trip, null, /has not reached your watchers yet/],
])('offline, a call %s says as much as the phone knows', async (_, of, last, words) => {
  noteWatchers(5, last);
  render(<Panel of={of} />);
  await holdFor(1500);
  await act(() => clock.advance(5000));
  screen.getByText(words);
  screen.getByRole('button', { name: 'Call emergency services' });
});

test('far from any mast, the place of an hour ago goes out, and the present one once it is found', async () => {
  const found = { latitude: 38.8, longitude: -9.2, accuracy: 8 };
  // The present place takes four seconds to find, while the last known one is there at once.
  const search = () => clock.wait(4000).then(() => found);
  render(<Panel found={null} lastPlace={async () => fix} search={search} />);
  await holdFor(1500);
  await screen.findByRole('button', { name: 'Undo' });
  // The call doesn't wait for the search. It is stored with the old place, and can already be
  // undone.
  expect(await sosOutbox.read()).toMatchObject([fix]);
  await act(() => clock.advance(4000));
  // The new place has replaced the old one in the same entry. A second entry would fail here, as
  // the lengths have to match.
  expect(await sosOutbox.read()).toMatchObject([found]);
});

test('who allows their phone to be found has called for help with that', async () => {
  // Filled in by allow. The fix prop stays null, so the call succeeds only if the panel asks
  // newestFix again after the permission.
  let known: typeof fix | null = null;
  const allow = async () => void (known = fix);
  const asked = jest.spyOn(dialog, 'ask');
  render(<Panel found={null} newestFix={() => known} allow={allow} />);
  await holdFor(1500);
  await screen.findByText(/^Could not send the SOS/);
  // The last button of the dialog is the one that allows. Pressing it must raise the call without
  // a second hold.
  const [{ buttons }] = asked.mock.lastCall!;
  await act(async () => buttons?.at(-1)?.onPress?.());
  await screen.findByRole('button', { name: 'Undo' });
});

test.each([
  ['nobody knows where they are', null, 1],
  ['somebody else is signed in', fix, 2],
])('when %s, it says at once that no help will come', async (_why, found, userId) => {
  // The panel belongs to user 1. With user 2 signed in, the call can't go out in the traveller's
  // name even though the place is known.
  session.store.setState({ user: { id: userId } });
  render(<Panel found={found} />);
  await holdFor(1500);
  await screen.findByText(/^Could not send the SOS/);
  screen.getByRole('button', { name: 'Call emergency services' });
  // Nothing may be left in the queue after the panel has said that the call failed.
  expect(await sosOutbox.read()).toEqual([]);
});
