import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { signInSheet } from '@/account/signIn/openSignIn';
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { DialogHost } from '@/core/ui/dialog';
import type { User } from '@/records/user';

import type { NewTracking } from './trackingCalls';
import { TrackPriceButton } from './TrackPriceButton';

const flight: NewTracking = {
  kind: 'flight',
  depart_date: '2099-03-05',
  adults: 2,
  children_ages: [],
  flight_numbers: ['TP10'],
};
const others = { ...flight, adults: 1 };
const LIMIT = 'As a guest you can track 5 prices.';

const enter = (user: Partial<User>) =>
  session.store.setState({ token: 'token', user: user as User });
const show = (wish: NewTracking) =>
  render(
    <>
      <TrackPriceButton wish={wish} about="TP 10" />
      <DialogHost />
    </>,
  );

test('what is tracked for the same people is not offered again', async () => {
  enter({ id: 1 });
  const trackings = [{ id: 7, ...others, return_date: null }];
  const { calls } = scriptBackend({
    'GET /price_trackings': ['lost', [200, { trackings, used: 1 }]],
    'POST /price_trackings': [201, { tracking: { id: 8, ...flight, return_date: null } }],
  });
  jest.spyOn(console, 'warn').mockImplementation();
  const unknowing = show(others);
  await act(async () => {});
  unknowing.unmount();

  const { unmount } = show(others);
  await screen.findByText('Tracking price');
  unmount();
  show(flight);
  fireEvent.press(screen.getByText('Track price'));
  await screen.findByText('Now tracking this flight');
  fireEvent.press(screen.getByText('OK'));
  screen.getByText('Tracking price');
  expect(calls.filter(({ name }) => name.startsWith('POST'))).toHaveLength(1);
});

test('what was tracked without an answer is not tracked again, at whatever price it is found', async () => {
  enter({ id: 4 });
  const { names } = scriptBackend({
    'GET /price_trackings': [
      [200, { trackings: [] }],
      [200, { trackings: [] }],
      [200, { trackings: [{ id: 8, ...flight }] }],
    ],
    'POST /price_trackings': ['lost', [201, { tracking: { id: 9, ...flight } }]],
  });
  for (const [price, outcome] of [
    [200, 'Could not track this price'],
    [210, 'Now tracking this flight'],
  ] as const) {
    const { unmount } = show({ ...flight, initial_price: price });
    fireEvent.press(screen.getByText('Track price'));
    await screen.findByText(outcome);
    fireEvent.press(screen.getByText('OK'));
    unmount();
  }
  expect(names().filter((name) => name.startsWith('POST'))).toHaveLength(1);
});

test('at the limit a guest is offered to sign in, and others read what they can do', async () => {
  const refused = [403, { error: LIMIT, upgrade_required: true }] as const;
  for (const anonymous of [true, false]) {
    enter({ id: anonymous ? 2 : 3, anonymous });
    scriptBackend({
      'GET /price_trackings': [200, { trackings: [] }],
      'POST /price_trackings': refused,
    });
    const { unmount } = show(flight);
    fireEvent.press(screen.getByText('Track price'));
    await screen.findByText(LIMIT);
    expect(!!screen.queryByText('Sign in')).toBe(anonymous);
    fireEvent.press(screen.getByText(anonymous ? 'Sign in' : 'OK'));
    unmount();
  }
  expect(signInSheet.getState()?.request).toMatchObject({ reason: 'track_price' });
});
