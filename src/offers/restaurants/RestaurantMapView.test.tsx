/*
 * Renders the map with located and unlocated restaurants and presses a marker to reach its card,
 * then renders it with no located one and expects a message instead.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { clock } from '@/platform/clock/clock';
// These take a while to load, and otherwise do so when they are shown.
import '@/core/ui/SheetPanel';
import '@/maps/view/DestinationMap';

import { RestaurantMapView } from './RestaurantMapView';

/**
 * Has neither latitude nor longitude, so the view filters it out.
 */
const unlocated = { location_id: 1, name: 'Somewhere' };

test('a marker tells more of its restaurant, also where others have no place', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const restaurants = [
    unlocated,
    { location_id: 2, name: 'Ramiro', latitude: '38.72', longitude: '-9.13', description: 'Crabs' },
    { location_id: 3, name: 'Belcanto', latitude: 38.71, longitude: -9.14 },
  ];
  render(<RestaurantMapView restaurants={restaurants} height={300} />);
  const control = await screen.findByRole('button', { name: 'Open the map full screen' });
  const layout = { x: 0, y: 0, width: 300, height: 300 };
  fireEvent(control, 'layout', { nativeEvent: { layout } });
  // The map needs a size and some time before its markers can be looked for.
  await act(() => clock.advance(1000));
  // The unlocated one comes first on purpose: markers count within the filtered list, so pressing
  // Ramiro must not open its neighbour.
  expect(screen.queryByRole('button', { name: 'Somewhere' })).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: 'Ramiro' }), { nativeEvent: {} });
  await screen.findByText('Crabs');
});

test('without any place there is no map', () => {
  render(<RestaurantMapView restaurants={[unlocated]} height={300} />);
  screen.getByText('No location data');
});
