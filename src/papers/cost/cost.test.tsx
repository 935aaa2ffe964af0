import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { useState } from 'react';
import { Text } from 'react-native';

import CostEstimateRoute from '@/app/cost-estimate';
import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';
import type { Trip } from '@/records/trip';
import type { TripCardPage } from '@/trips/cardPage.types';

import { CostEstimateDisplay } from './CostEstimateDisplay';
import { costStatusPath } from './costStatusPath';

const OWN = '/users/3/user_trip_preferences/7/cost_estimation_status';
const done = {
  status: 'completed',
  currency: 'EUR',
  total_low: 900,
  total_high: 1500,
  travelers: { adults: 2, children: 1 },
  breakdown: { restaurant: { low: 300, high: 500 }, hotel: { low: 600, high: 1000 } },
  reason: '<p>Two <b>museums</b> a day<script>alert(1)</script></p>',
};
const own: Trip = { id: 7, type: 'user_trip', user_id: 3, cost_estimate: { status: 'pending' } };

/** The page of a trip, which keeps what its cards change until the trip comes anew. */
function Page({ trip: first, next }: { trip: Trip; next?: Trip }) {
  const [trip, setTrip] = useState(first);
  const patch = (fields: Partial<Trip>) => setTrip({ ...trip, ...fields });
  const page = { trip, offline: false, patch };
  return (
    <>
      <CostEstimateDisplay page={page as TripCardPage} />
      {next && <Text onPress={() => setTrip(next)}>Reload</Text>}
    </>
  );
}

test.each([
  [{ id: 7, type: 'user_trip', user_id: 3, trip_id: 5 }, OWN],
  [{ id: 7, type: 'trip', user_id: 3 }, '/trips/7/cost_estimation_status'],
  [{ id: 7, type: 'public_trip', user_id: 3, trip_id: 5 }, '/trips/5/cost_estimation_status'],
  [{ id: 7, type: 'public_trip', public_source: 'trip' }, '/trips/7/cost_estimation_status'],
  [{ id: 7, type: 'public_trip', user_id: 3 }, null],
] as const)('where the cost of %j is asked for', (trip, path) => {
  expect(costStatusPath(trip)).toBe(path);
});

test('an estimate is awaited, also through failures, and a new one of the trip takes its place', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  const { names } = scriptBackend({
    [`GET ${OWN}`]: [[200, { status: 'not_available' }], 'lost', [200, done]],
  });
  const dearer = { ...done, per_person_low: 700, per_person_high: 800 };
  render(<Page trip={own} next={{ ...own, cost_estimate: dearer }} />);
  screen.getByText('Adding it up…');
  for (let turn = 0; turn < 5; turn++) await act(() => clock.advance(10_000));
  screen.getByText('€300 – €500 per person');
  expect(names()).toHaveLength(3);
  expect(warn).toHaveBeenCalledTimes(1);

  fireEvent.press(screen.getByText('Reload'));
  screen.getByText('€700 – €800 per person');
});

test('whoever is refused the estimate is refused once', async () => {
  const { names } = scriptBackend({ [`GET ${OWN}`]: [404, { error: 'Trip not found' }] });
  render(<Page trip={own} />);
  await act(() => clock.advance(60_000));
  expect(names()).toHaveLength(1);
});

test('the estimate opens to its parts; after a new start there is none', async () => {
  const Start = () => <Page trip={{ ...own, cost_estimate: done }} />;
  renderRouter({ index: Start, 'cost-estimate': CostEstimateRoute });
  fireEvent.press(screen.getByRole('button', { name: /per person/ }));
  await screen.findByText('Whole trip: €900 – €1,500');
  const parts = screen.getAllByText(/^(Stays|Food and drinks|Total)$/);
  expect(parts.map(({ props }) => props.children)).toEqual(['Stays', 'Food and drinks', 'Total']);
  fireEvent.press(screen.getByText('How we got there'));
  screen.getByText('museums');
  expect(screen.queryByText(/alert/)).toBeNull();
  screen.unmount();

  renderRouter({ 'cost-estimate': CostEstimateRoute }, { initialUrl: '/cost-estimate?estimate=x' });
  screen.getByText('No cost estimate data available');
});
