/*
 * Renders RestaurantResults without ready results, first offline and then online, and checks that
 * the search and one request for details follow. Afterwards it switches between map and list to
 * show that neither asks the backend again.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { setNetwork } from '@/platform/network/network.node';

import { RestaurantResults } from './RestaurantResults';

const SEARCH = 'GET /restaurants/search';
const DETAILS = 'POST /restaurants/batch_details';

test('after a reload the search is made here; details come at once for all, and some may lack', async () => {
  // Offline before the first render, so the network notice comes first and the search must start
  // by itself later.
  act(() => setNetwork({ connected: false, reachable: false }));
  const restaurants = [1, 2].map((id) => ({ location_id: id, name: `Table ${id}`, rating: '4.5' }));
  // Keyed by location_id; the second entry is an error, yet Table 2 must stay in the list.
  const details = { 1: { description: 'Grilled fish' }, 2: { error: 'unknown' } };
  const { calls, names } = scriptBackend({
    [SEARCH]: [200, { restaurants }],
    [DETAILS]: [200, { details }],
  });
  render(<RestaurantResults search={{ location: 'Rome', latitude: 41.9, longitude: 12.5 }} />);
  screen.getByText(/^Network connection failed/);
  act(() => setNetwork({ connected: true, reachable: true }));
  await screen.findByText('Found 2 restaurants');
  await screen.findByText('Grilled fish');
  expect(calls[1].body).toMatchObject({ location_ids: [1, 2] });
  screen.getByText('Table 2');

  fireEvent.press(screen.getByText('Map'));
  // The scripted restaurants carry no coordinates, so the map has nothing to show.
  await screen.findByText('No location data');
  fireEvent.press(screen.getByText('List'));
  await screen.findByText('Grilled fish');
  expect(names()).toEqual([SEARCH, DETAILS]);
});
