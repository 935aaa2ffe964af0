/*
 * Checks which emergency numbers are offered for a list of likely countries, which address a press
 * opens, and that the SOS of a current trip can be reached offline. The opener is replaced by a
 * mock, so nothing is dialled. The last test needs a signed-in session and a saved trip before it
 * renders.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { session } from '@/core/session/session';
import { setNetwork } from '@/platform/network/network.node';
import * as opener from '@/platform/sharing/openAddress';
import { watchSheet } from '@/safety/watch/openWatchOverMe';
import { localToday } from '@/trips/facts/tripDates';

import { saveTrip } from '../offline/savedTrips.testkit';
import { CallButtons } from './CallButtons';

const open = jest.spyOn(opener, 'openAddress').mockResolvedValue();
const named = () => screen.getAllByRole('button').map(({ props }) => props.accessibilityLabel);

// For Japan and Germany only the numbers of the first country appear. An empty list falls back to
// 112.
test.each([
  ['one number for all', ['PT'], ['Call 112'], 'tel:112'],
  ['a number each', ['JP'], ['Police 110', 'Ambulance 119', 'Fire brigade 119'], 'tel:110'],
  ['neighbours share theirs', ['TR', 'PT'], ['Call 112'], 'tel:112'],
  [
    'only where one most likely is',
    ['JP', 'DE'],
    ['Police 110', 'Ambulance 119', 'Fire brigade 119'],
    'tel:110',
  ],
  ['nobody knows where', [], ['Call 112'], 'tel:112'],
])('%s: the buttons call', (_, countries, buttons, address) => {
  render(<CallButtons countries={countries} />);
  expect(named()).toEqual(buttons);
  // One country is named at most, and none when the list is empty.
  expect(screen.queryAllByText(/Portugal|Japan/)).toHaveLength(countries.length ? 1 : 0);
  fireEvent.press(screen.getByRole('button', { name: buttons[0] }));
  expect(open).toHaveBeenLastCalledWith(address);
});

test('on the way, the SOS of the trip is one press away, also without a network', async () => {
  setNetwork({ connected: false, reachable: false });
  await session.start();
  await session.signIn('token', { id: 7 });
  // Starting today and lasting one day, the trip is under way whenever the test runs.
  await saveTrip({ id: 4, name: 'Lisbon', from_date: localToday(), no_of_days: 1 }, [[]]);
  render(<CallButtons countries={['PT', 'JP']} />);
  screen.getByText('Portugal');
  fireEvent.press(await screen.findByRole('button', { name: 'SOS to loved ones' }));
  expect(watchSheet.state).toMatchObject({ open: true, trip: { id: 4, user_id: 7 } });
});
