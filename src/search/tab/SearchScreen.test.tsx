import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';

import { SearchScreen } from './SearchScreen';

const SEARCH = 'GET /flights/search';
const Empty = () => null;
const asking = (destination: string) =>
  `/search?tab=flights&autoSubmit=true&origin=Lisbon&destination=${destination}&departureDate=2099-06-10` as const;
const settled = () => act(() => clock.advance(1000));

test('each request in words is searched for once, also the same again', async () => {
  const { calls } = scriptBackend({ [SEARCH]: [200, { flights: [] }] });
  const searched = () =>
    calls.flatMap(({ name, url }) => (name === SEARCH ? url.searchParams.get('end_location') : []));
  const app = renderRouter(
    { index: Empty, search: SearchScreen, 'search/flight-results': Empty },
    { initialUrl: '/' },
  );
  // The router's own kit stops them.
  jest.useRealTimers();
  for (const town of ['Rome', 'Milan', 'Milan']) {
    act(() => router.navigate(asking(town)));
    await settled();
    expect(app.getPathname()).toBe('/search/flight-results');
    act(() => router.back());
    await settled();
    expect(app.getPathname()).toBe('/search');
    expect(screen.getByTestId('flight-destination-input').props.value).toBe(town);
  }
  expect(searched()).toEqual(['Rome', 'Milan', 'Milan']);

  fireEvent.changeText(screen.getByTestId('flight-destination-input'), '');
  fireEvent.press(screen.getByTestId('flight-search-submit'));
  await settled();
  expect(searched()).toHaveLength(3);
});
