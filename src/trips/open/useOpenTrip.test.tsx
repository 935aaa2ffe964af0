/*
 * Renders small pages around the hook with the real trip loader and scripted answers, and checks
 * which text they end up with. One page sees the session change in the middle of a load, the other
 * is looked at again after its trip is gone.
 */
import { act, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { setActive } from '@/platform/app/appState.node';
import type { TripAddress } from '@/records/tripAddress';

import { tripLoader } from './tripLoader';
import { useOpenTrip } from './useOpenTrip';

const address: TripAddress = { id: null, type: 'public_trip', shareToken: 'abc' };

function Page() {
  const { state } = useOpenTrip(address, () => tripLoader(address), { looksAgain: false });
  return <Text>{state.trip?.name ?? 'skeleton'}</Text>;
}

test('a shared trip opens also when the session is restored while it is on its way', async () => {
  const trip = [200, { trip: { id: 7, name: 'Lisbon', state: 'planned' } }] as const;
  // Holds back the first answer, while a second request to the same path gets the trip straight
  // away.
  let answer = () => {};
  scriptBackend({
    'GET /public_trips/abc.json': [new Promise((done) => (answer = () => done(trip))), trip],
  });
  renderRouter({ index: Page });
  await act(async () => undefined);
  screen.getByText('skeleton');
  // The new user id reruns the hook's effect, which stops the loader and then loads with the same
  // one. A loader must therefore still work after a stop.
  act(() => session.store.setState({ user: { id: 1 } }));
  await act(async () => answer());
  await screen.findByText('Lisbon');
});

test('a trip that was deleted elsewhere closes once somebody looks at it again', async () => {
  const own: TripAddress = { id: 9, type: 'user_trip', userId: 1 };
  scriptBackend({
    'GET /users/1/user_trip_preferences/9': [
      [200, { id: 9, name: 'Porto', state: 'planned' }],
      [404, {}],
    ],
  });
  session.store.setState({ user: { id: 1 } });
  renderRouter({
    index: function Own() {
      const { state } = useOpenTrip(own, () => tripLoader(own), { looksAgain: true });
      return <Text>{state.trip?.name ?? 'nothing'}</Text>;
    },
  });
  await screen.findByText('Porto');
  // This look is answered with the 404. Only planned trips are asked for again after one, so no
  // clock has to be moved.
  await act(async () => setActive(true));
  await screen.findByText('nothing');
});
