/*
 * Runs the trip form against a scripted backend and a clock moved by hand, and mostly judges it by
 * the bodies of the PATCH requests it sends. A test changes a field, advances the clock by 1500
 * ms, by when the change has gone out, and then reads the requests or the status on the screen.
 * Scripted answers are used up in the order of the requests, so a list also says how many requests
 * a test counts on. The session and `factsSender` live outside the form, which is why what is
 * unsaved can outlast an unmount.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import type { Trip } from '@/records/trip';

import { BasicInfoForm } from './BasicInfoForm';
import { factsSender } from './unsavedFacts';
import { TripBasicsSheets } from './useTripBasicsEditor';

/**
 * The 1 is the id of the user set in `beforeEach` and the 9 is `trip.id`. If one of them changes
 * without this name, `saves` finds nothing.
 */
const PATCH = 'PATCH /users/1/user_trip_preferences/9';
/**
 * Names one flight end, `arrival_to`, and leaves the other three to be offered: Oslo from the home
 * location, and Rome from the city of the last day's destination. It has 0 adults, from which the
 * form starts at 2.
 */
const trip: Trip = {
  id: 9,
  name: 'Rome in spring',
  no_of_adults: 0,
  arrival_to: 'Ciampino',
  user: { home_location: 'Oslo' },
  day_itineraries: [
    { id: 1, needs_arrival_flight: true, destinations: [{ name: 'Trastevere' }] },
    { id: 2, needs_departure_flight: true, destinations: [{ name: 'Colosseum', city: 'Rome' }] },
  ],
};
/**
 * Gives the bodies in the order of sending and passes over other requests, so `[0]` is the first
 * save and `.at(-1)` the latest.
 */
const saves = ({ calls }: ReturnType<typeof scriptBackend>) =>
  calls.filter(({ name }) => name === PATCH).map(({ body }) => body);
const write = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);

beforeEach(() => {
  session.store.setState({ user: { id: 1, tier: 'free' } });
  jest.spyOn(console, 'warn').mockImplementation();
});
// What still waits would keep the tests from ending.
afterAll(() => factsSender.discard(() => true));

test('flights that nobody has named are offered, and go along with the first change', async () => {
  const backend = scriptBackend({ [PATCH]: [200, { ...trip, name: 'Roma' }] });
  const onPreferenceUpdate = jest.fn();
  render(<BasicInfoForm preference={trip} onPreferenceUpdate={onPreferenceUpdate} />);
  // Nothing has been touched yet, and the offered flights alone must not cause a save, however
  // long the form stands open.
  await act(() => clock.advance(5000));
  expect(saves(backend)).toEqual([]);

  // A name of blanks counts as no name and is left out of the body below.
  write('Trip name', ' ');
  // One press sends 3 although the trip says 0, because the picker counts on from the 2 it shows.
  fireEvent.press(screen.getByRole('button', { name: 'More Adults' }));
  await act(() => clock.advance(1500));
  // Without a name, so that the trip keeps the one it has.
  expect(saves(backend)[0]).toEqual({
    user_trip_preference: {
      arrival_from: 'Oslo',
      departure_from: 'Rome',
      departure_to: 'Oslo',
      no_of_adults: 3,
    },
  });
  // "Roma" was never typed here. It stands only in the backend's answer, so this shows that the
  // parent gets the answered record and not the form's own values.
  expect(onPreferenceUpdate).toHaveBeenCalledWith(expect.objectContaining({ name: 'Roma' }));
});

test('a flight that nobody wants is not offered again once its field was emptied', async () => {
  // The answer holds an empty string where `trip` has no field at all, which tells a flight that
  // was turned down from one that nobody has named.
  const grounded = { ...trip, arrival_from: '' };
  const backend = scriptBackend({ [PATCH]: [200, grounded] });
  render(<BasicInfoForm preference={trip} onPreferenceUpdate={jest.fn()} />);
  write('Outbound flight from', '');
  await act(() => clock.advance(1500));
  fireEvent.press(screen.getByRole('button', { name: 'More Adults' }));
  await act(() => clock.advance(1500));
  // The travellers go alone: neither the emptied field nor the other offered flights are sent a
  // second time.
  expect(saves(backend).at(-1)).toEqual({ user_trip_preference: { no_of_adults: 3 } });
  expect(screen.getByLabelText('Outbound flight from').props.value).toBe('');
});

test('where the ages of the children are known, one sees who is left when one stays at home', async () => {
  const backend = scriptBackend({ [PATCH]: [200, trip] });
  // With ages [6, 9], one child fewer takes the last one away. That leaves [6] and a count of 1,
  // and both go out in the same request so that they agree.
  const family = { ...trip, no_of_kids: 2, children_ages: [6, 9] };
  render(<BasicInfoForm preference={family} onPreferenceUpdate={jest.fn()} />);
  screen.getByText('9 years');
  fireEvent.press(screen.getByRole('button', { name: 'Fewer Children' }));
  screen.getByText('6 years');
  expect(screen.queryByText('9 years')).toBeNull();
  await act(() => clock.advance(1500));
  expect(saves(backend)[0]).toMatchObject({
    user_trip_preference: { no_of_kids: 1, children_ages: [6] },
  });
});

test('a change here leaves what another phone has changed meanwhile', async () => {
  // Without days no flight is offered, so the exact bodies below hold nothing but what the test
  // changes.
  const plain = { ...trip, day_itineraries: [] };
  // The first answer brings 4 adults, set elsewhere. The press then has to send 4 + 1 = 5, not the
  // 3 that would follow from the 2 shown at first, and the name must not go along again.
  const backend = scriptBackend({
    [PATCH]: [
      [200, { ...plain, name: 'Roma', no_of_adults: 4 }],
      [200, { ...plain, name: 'Roma', no_of_adults: 5, no_of_kids: 1 }],
    ],
  });
  render(<BasicInfoForm preference={plain} onPreferenceUpdate={jest.fn()} />);
  write('Trip name', 'Roma');
  await act(() => clock.advance(1500));
  fireEvent.press(screen.getByRole('button', { name: 'More Adults' }));
  await act(() => clock.advance(1500));
  expect(saves(backend)).toEqual([
    { user_trip_preference: { name: 'Roma' } },
    { user_trip_preference: { no_of_adults: 5 } },
  ]);
});

test('what is saved by itself, once there is a network again, shows as saved', async () => {
  // The first request gets lost, which shows as a failure. The second is answered once the network
  // is back.
  const backend = scriptBackend({ [PATCH]: ['lost', [200, { ...trip, name: 'Roma' }]] });
  const onPreferenceUpdate = jest.fn();
  render(<BasicInfoForm preference={trip} onPreferenceUpdate={onPreferenceUpdate} />);
  write('Trip name', 'Roma');
  await act(() => clock.advance(1500));
  screen.getByText('Save failed');
  setNetwork({ connected: false });
  // Writing on without a network replaces the failure with the notice that the change is kept on
  // the phone.
  write('Trip name', 'Roma!');
  await act(() => clock.advance(1500));
  screen.getByText('Saved on this phone. It syncs when you’re back online.');
  expect(screen.queryByText('Save failed')).toBeNull();
  setNetwork({ connected: true });
  // Asks the sender itself to send, not the form, so the form has to learn of a save it did not
  // start.
  void factsSender.flush({ force: true });
  await act(() => clock.advance(5000));
  screen.getByText('Saved');
  // Two requests, the lost one and the answered one, since nothing was sent while offline. The
  // parent hears of the answered one alone.
  expect([saves(backend).length, onPreferenceUpdate.mock.calls.length]).toEqual([2, 1]);
});

test('travelers who are chosen in a sheet stay, whatever still waits from the form', async () => {
  // Two requests get lost, so the form's 3 adults are still unsaved when the sheet opens.
  const backend = scriptBackend({ [PATCH]: ['lost', 'lost', [200, trip], [200, trip]] });
  const { unmount } = render(<BasicInfoForm preference={trip} onPreferenceUpdate={jest.fn()} />);
  fireEvent.press(screen.getByRole('button', { name: 'More Adults' }));
  await act(() => clock.advance(1500));
  unmount();
  // `as const` keeps `open` the literal 'travelers'. As a plain string it would be too wide for a
  // prop that takes certain names.
  const sheet = { trip, open: 'travelers', onTripUpdate: jest.fn(), onClose: jest.fn() } as const;
  render(<TripBasicsSheets {...sheet} />);
  fireEvent.press(await screen.findByRole('button', { name: 'Fewer Adults' }));
  fireEvent.press(screen.getByRole('button', { name: /Save/ }));
  // Long enough for anything left waiting to be sent as well. If the form's 3 adults went out
  // after the sheet's 1, they would be the last body and the check below would fail.
  await act(() => clock.advance(20_000));
  expect(saves(backend).at(-1)).toEqual({
    user_trip_preference: { no_of_adults: 1, no_of_kids: 0 },
  });
});

test('what is put back while it is being saved is saved as it was', async () => {
  // A placeholder until the promise below is made. Its executor runs at once, so `answer` is the
  // real resolver before anything is rendered.
  let answer = (_: readonly [number, Trip]) => {};
  const late = new Promise<readonly [number, Trip]>((resolve) => (answer = resolve));
  const backend = scriptBackend({ [PATCH]: [late, [200, trip]] });
  // Keeps the trip in state as a real parent would, so the answer "Roma" comes back as a new
  // `preference` while the field already says something else.
  const Form = () => {
    const [preference, update] = useState(trip);
    return <BasicInfoForm preference={preference} onPreferenceUpdate={update} />;
  };
  render(<Form />);
  write('Trip name', 'Roma');
  await act(() => clock.advance(1500));
  // This equals the name the trip began with. Compared with that it looks unchanged, yet it needs
  // a save of its own, since the request under way is setting "Roma".
  write('Trip name', 'Rome in spring');
  await act(async () => answer([200, { ...trip, name: 'Roma' }]));
  await act(() => clock.advance(1500));
  expect(saves(backend)).toMatchObject(
    ['Roma', 'Rome in spring'].map((name) => ({ user_trip_preference: { name } })),
  );
});

test('what is written on while it is being saved is saved in the end, and shows so', async () => {
  // Both `late()` calls run while the script is written, so both resolvers are here before the
  // first request, in the order of the answers.
  const answers: ((answer: readonly [number, Trip]) => void)[] = [];
  const late = () => new Promise<readonly [number, Trip]>((resolve) => answers.push(resolve));
  scriptBackend({ [PATCH]: [late(), late()] });
  render(<BasicInfoForm preference={trip} onPreferenceUpdate={jest.fn()} />);
  for (const name of ['Roma', 'Roma!']) {
    write('Trip name', name);
    await act(() => clock.advance(1500));
  }
  // Answers the older request while "Roma!" is already written. Only after the second answer is
  // the form expected to show "Saved".
  await act(async () => answers[0]([200, { ...trip, name: 'Roma' }]));
  await act(async () => answers[1]([200, { ...trip, name: 'Roma!' }]));
  await screen.findByText('Saved');
  expect(screen.queryByText('Save failed')).toBeNull();
});

test('a child that comes along after all has an age', () => {
  scriptBackend({});
  // The list of ages is empty but present, and it is its presence that makes the form show ages.
  // The added child starts at 5.
  const couple = { ...trip, id: 8, no_of_kids: 0, children_ages: [] };
  render(<BasicInfoForm preference={couple} onPreferenceUpdate={jest.fn()} />);
  fireEvent.press(screen.getByRole('button', { name: 'More Children' }));
  screen.getByText('5 years');
});

test('what could not be saved is there again when the form is opened next', async () => {
  // One answer for each step: the first save is lost, the retry is refused with 423, the save on
  // leaving is lost, and the one after reopening succeeds.
  const backend = scriptBackend({
    [PATCH]: ['lost', [423, { error: 'Being polished' }], 'lost', [200, trip]],
  });
  const onPreferenceUpdate = jest.fn();
  const form = <BasicInfoForm preference={trip} onPreferenceUpdate={onPreferenceUpdate} />;
  const { unmount } = render(form);
  write('Trip name', 'Roma');
  await act(() => clock.advance(1500));
  screen.getByText('Save failed');
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await screen.findByText('Being polished');
  write('Trip name', 'Roma!');
  // Leaves right after writing, without the 1500 ms. The third request counted below therefore
  // comes from the unmount and not from the wait.
  unmount();
  await clock.advance(0);
  expect(saves(backend)).toHaveLength(3);

  // The same element with the same old trip, so "Roma!" can't come from the prop. It comes from
  // what was kept when the save failed.
  render(form);
  await screen.findByDisplayValue('Roma!');
  await act(() => clock.advance(1500));
  expect(saves(backend).at(-1)).toMatchObject({ user_trip_preference: { name: 'Roma!' } });
  // The callback is shared by both mounts, and of the four requests just the last one succeeded.
  expect(onPreferenceUpdate).toHaveBeenCalledTimes(1);
});

test('what was saved on the phone and is refused later has failed', async () => {
  // A refusal, not a lost request: the notice that the change is kept on the phone must give way
  // to the failure once the backend says no.
  scriptBackend({ [PATCH]: [422, { error: 'No' }] });
  setNetwork({ connected: false });
  render(<BasicInfoForm preference={trip} onPreferenceUpdate={jest.fn()} />);
  write('Trip name', 'Roma');
  await act(() => clock.advance(1500));
  screen.getByText(/^Saved on this phone/);
  setNetwork({ connected: true });
  void factsSender.flush({ force: true });
  await act(() => clock.advance(5000));
  screen.getByText('Save failed');
});
