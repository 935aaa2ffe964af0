/*
 * Renders the shared place page against a scripted backend and checks what it asks for and what it
 * shows. The cases cover tokens that can't be sent, a token full of address characters, and the
 * labels of the trip rows.
 */
import { act, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';

import { SharedPlaceScreen } from './SharedPlaceScreen';

jest.mock('@/speaking/useStopAudioOnBlur', () => ({ useStopAudioOnBlur: () => undefined }));

const open = async (token: string) => {
  render(<SharedPlaceScreen shareToken={token} />);
  // Moving the clock inside `act` lets the request and the render after it finish before anything
  // is looked up.
  await act(() => clock.advance(100));
};

test.each(['..', '.', ''])('the token "%s" sends no request anywhere', async (token) => {
  const { calls } = scriptBackend();
  await open(token);
  screen.getByText('Destination not found');
  expect(calls).toEqual([]);
});

test('a token stays one part of the address', async () => {
  // Each slash turns into %2F and the question mark into %3F, so the token can neither climb to
  // another path nor start a query.
  const address = '/destinations/..%2Fusers%2F1%3Fx/with_public_trips.json';
  const { names } = scriptBackend({ [`GET ${address}`]: [500, {}] });
  await open('../users/1?x');
  expect(names()).toEqual([`GET ${address}`]);
  screen.getByText('Failed to load destination');
});

test('the page names the trips that go there', async () => {
  const trip = { id: 1, share_token: 't', region: 'Lisbon', no_of_days: 4, views_count: 0 };
  const destination = { id: 7, stop_key: 'c:7', name: 'Tower' };
  // The first trip has no name and no views, so its region becomes the title and only the days
  // follow.
  const public_trips = [
    trip,
    { ...trip, share_token: 'u', name: 'By the sea', views_count: 12, user: { full_name: 'Ana' } },
  ];
  scriptBackend({
    'GET /destinations/tower/with_public_trips.json': [200, { destination, public_trips }],
  });
  await open('tower');
  screen.getByRole('button', { name: 'Lisbon, 4 days' });
  screen.getByRole('button', { name: 'By the sea, by Ana · 4 days · Lisbon · 12 views' });
});
