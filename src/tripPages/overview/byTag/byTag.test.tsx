import { act, fireEvent, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { network } from '@/platform/network/network';
import { setNetwork } from '@/platform/network/network.node';
import { tripCache } from '@/trips/copies/tripCache';

import FocusTagScreen from '@/app/trip/[id]/destinations/focus_tag/[tag]';

import { tagPath } from './tagPath';

const stop = (name: string, ...focus_tags: string[]) => ({ name, focus_tags, day_name: 'Alfama' });

const open = (tag: string) =>
  renderRouter(
    { 'trip/[id]/destinations/focus_tag/[tag]': FocusTagScreen },
    { initialUrl: String(tagPath({ id: 7, type: 'user_trip', userId: 3 }, tag)) },
  );

test('a tag shows its stops and leads on to other tags of the same trip', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const destinations = [stop('Time Out Market', 'a/b', 'shopping'), stop('Belém Tower')];
  const { names } = scriptBackend({
    'GET /users/3/user_trip_preferences/7/destinations/focus_tag/a%2Fb': [
      [503],
      [200, { filtered_data: { destinations, all_focus_tags: ['a/b', 'shopping'] } }],
    ],
    'GET /users/3/user_trip_preferences/7/destinations/focus_tag/shopping': [[200, {}]],
  });
  open('a/b');
  fireEvent.press(await screen.findByText('Try again'));
  await screen.findByText('Time Out Market');
  screen.getByText('1 result');
  expect(screen.queryByText('Belém Tower')).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: /Shopping/ }));
  await screen.findByText('No destinations found');
  expect(names()).toHaveLength(3);
});

test('a network that is so slow that it seems dead is asked once', async () => {
  let answer!: (reply: [number, object]) => void;
  const { names } = scriptBackend({
    'GET /users/3/user_trip_preferences/7/destinations/focus_tag/art': new Promise(
      (done) => (answer = done),
    ),
  });
  open('art');
  await act(async () => network.learn(false));
  await act(async () => answer([200, { destinations: [stop('Tile Museum', 'art')] }]));
  await screen.findByText('Tile Museum');
  expect(names()).toHaveLength(1);
});

test('without a network they come from the copy, and with it from the backend', async () => {
  session.store.setState({ token: 'token', user: { id: 3 } });
  const day = { id: 1, name: 'Alfama', destinations: [stop('Fado Museum', 'art')] };
  await tripCache.saveTrip({ id: 7, type: 'user_trip', user_id: 3 }, [day]);
  scriptBackend({
    'GET /users/3/user_trip_preferences/7/destinations/focus_tag/art': [
      'lost',
      [200, { destinations: [stop('Tile Museum', 'art')] }],
    ],
  });
  setNetwork({ connected: false });
  open('art');
  await screen.findByText('Fado Museum');
  act(() => setNetwork({ connected: true }));
  await screen.findByText('Tile Museum');
});

test.each([
  [{ id: 7, type: 'trip' }, '/trip/7/destinations/focus_tag/art'],
  [{ id: 7, type: 'user_trip' }, null],
  [
    { id: 7, type: 'public_trip', shareToken: '../x' },
    '/trip/..%2Fx/destinations/focus_tag/art?type=public_trip&shareToken=..%2Fx',
  ],
  [{ id: 7, type: 'public_trip' }, null],
] as const)('the way to a tag of %j', (address, path) => {
  expect(tagPath(address, 'art')).toBe(path);
});
