import { fireEvent, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';

import { scriptBackend } from '@/core/client/scriptedBackend';

import FocusTagScreen from '@/app/trip/[id]/destinations/focus_tag/[tag]';

import { tagPath } from './tagPath';

const stop = (name: string, ...focus_tags: string[]) => ({ name, focus_tags, day_name: 'Alfama' });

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
  const path = tagPath({ id: 7, type: 'user_trip', userId: 3 }, 'a/b');
  renderRouter(
    { 'trip/[id]/destinations/focus_tag/[tag]': FocusTagScreen },
    { initialUrl: String(path) },
  );
  fireEvent.press(await screen.findByText('Try again'));
  await screen.findByText('Time Out Market');
  screen.getByText('1 result');
  expect(screen.queryByText('Belém Tower')).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: /Shopping/ }));
  await screen.findByText('No destinations found');
  expect(names()).toHaveLength(3);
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
