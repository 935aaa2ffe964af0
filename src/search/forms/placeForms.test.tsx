import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { setNetwork } from '@/platform/network/network.node';

import { readActivityResults } from '../criteria/activityResultsRoute';
import { ActivityForm } from './ActivityForm';
import { RestaurantForm } from './RestaurantForm';

jest.mock('@/core/ui/useOnLeaving', () => ({ useOnLeaving: () => {} }));

const ROME = { destination: 'Rome', latitude: '41.9', longitude: '12.5' };
const search = (name: RegExp) => fireEvent.press(screen.getByRole('button', { name }));
afterEach(() => act(() => setNetwork({ connected: true, reachable: true })));

test('activities are searched at once when they were asked for, and with the words of the place', async () => {
  const activities = [{ id: 1, title: 'Colosseum' }];
  const { calls } = scriptBackend({ 'GET /activities/search': [200, { activities }] });
  const onFound = jest.fn();
  const address = { ...ROME, startDate: '2099-03-05' };
  render(<ActivityForm inSheet title="" isAsked address={address} onFound={onFound} />);
  await act(async () => {});
  const [asked] = calls.filter(({ name }) => name.includes('activities'));
  expect(Object.fromEntries(asked.url.searchParams)).toEqual({
    currency_code: 'USD',
    sort: 'DEFAULT',
    start: '1',
    count: '20',
    locale: 'en',
    location: 'Rome',
    start_date: '2099-03-05',
    latitude: '41.9',
    longitude: '12.5',
  });
  expect(readActivityResults(onFound.mock.calls[0][0].params).offers).toEqual(activities);
});

test('restaurants are searched around a place that is known; where one is has no name', async () => {
  const { calls } = scriptBackend({ 'GET /restaurants/search': [200, {}] });
  const onFound = jest.fn();
  const here = { latitude: '41.9', longitude: '12.5' };
  render(<RestaurantForm inSheet title="" isAsked={false} address={here} onFound={onFound} />);
  act(() => setNetwork({ connected: false, reachable: false }));
  search(/^Search Restaurants/);
  await screen.findByText(/^Network connection failed/);
  act(() => setNetwork({ connected: true, reachable: true }));
  search(/^Search Restaurants/);
  await act(async () => {});
  expect(calls.map(({ url }) => url.search)).toEqual([
    '?latitude=41.9&longitude=12.5&start=1&count=20',
  ]);
  expect(onFound).toHaveBeenCalledTimes(1);

  // The position of what stood there before counts no more.
  fireEvent.changeText(screen.getByTestId('restaurant-location-input'), 'Tokyo');
  search(/^Search Restaurants/);
  await act(async () => {});
  expect(calls.filter(({ name }) => name.includes('restaurants'))).toHaveLength(1);
});
