/*
 * Renders trips that aren't on the phone and checks the way to help: the check-in appears once the
 * trip's day has come, and an open SOS takes its place. The rows read the clock and the key-value
 * storage themselves, so the tests move the one and fill the other.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';
import { watchSheet } from '@/safety/watch/openWatchOverMe';
import { dateAfter, toLocalDateString } from '@/trips/facts/tripDates';

import { AwayTrips } from './AwayTrips';

test('the check-in is there from the first day on, also when the list stays open', async () => {
  session.store.setState({ user: { id: 1 } });
  const today = toLocalDateString(clock.today());
  const tomorrow = dateAfter(today, 1)!;
  const trips = [{ id: 5, name: 'Porto', from_date: tomorrow, to_date: tomorrow }];
  render(<AwayTrips trips={trips} today={today} width={360} />);
  await screen.findByText('Porto');
  expect(screen.queryByText('Check In')).toBeNull();
  // The `today` prop keeps its old value while the clock moves on a day, so the check-in has to
  // come from the row's own look at the clock.
  await act(() => clock.advance(24 * 3_600_000));
  screen.getByText('Check In');
});

test('a trip that isn’t on the phone leads to the check-in, and says when a call for help stands', async () => {
  session.store.setState({ user: { id: 1 } });
  // The key ends in trip 6, so Lisbon shows the open SOS and Porto keeps its plain check-in.
  await kv.set('open_sos:6', `${clock.now()}`);
  const today = toLocalDateString(clock.today());
  const trips = [
    { id: 5, name: 'Porto', from_date: today, to_date: today },
    { id: 6, name: 'Lisbon', from_date: today, to_date: today },
  ];
  render(<AwayTrips trips={trips} today={today} width={360} />);
  await screen.findByRole('button', { name: /^Porto.*Check In$/ });
  fireEvent.press(await screen.findByRole('button', { name: /^Lisbon.*Your SOS is still open$/ }));
  expect(watchSheet.getState()).toMatchObject({ open: true, trip: { id: 6, user_id: 1 } });
});
