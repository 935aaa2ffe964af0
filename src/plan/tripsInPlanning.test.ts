import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock';

import { tripsInPlanning } from './tripsInPlanning';

const going = [200, { state: 'planning', name: 'Italy' }] as const;
const shown = () => tripsInPlanning.store.state.trips.map(({ id }) => id);

test('a trip is shown while it is written, and leaves when a list has taken it over', async () => {
  scriptBackend({
    'GET /trips/1/status': [going, 'lost', [503], going, [200, { state: 'planned' }]],
    'GET /trips/2/status': [going, [200, { state: 'plan_failed' }]],
    'GET /trips/3/status': [[404]],
  });
  let listed = () => {};
  const stop = tripsInPlanning.onPlanned(() => new Promise<void>((done) => (listed = done)));
  for (const id of [1, 2, 3, 1]) tripsInPlanning.follow({ id, name: null });
  expect(shown()).toEqual([3, 2, 1]);
  await clock.advance(11_000);
  expect(shown()).toEqual([1]);
  expect(tripsInPlanning.store.state.trips).toEqual([{ id: 1, name: 'Italy' }]);
  await clock.advance(15_000);
  expect(shown()).toEqual([1]);
  listed();
  await clock.advance(0);
  expect(shown()).toEqual([]);
  stop();
});
