import { act, fireEvent, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { DialogHost } from '@/core/ui/dialog';
import { setActive } from '@/platform/app/appState.node';
import { setNetwork } from '@/platform/network/network.node';
import { consumeTripCardFocus } from '@/trips/open/tripCardFocus';

import { PriceTrackingDetailScreen } from './PriceTrackingDetailScreen';
import { SharedTrackingScreen } from './SharedTrackingScreen';

const ONE = 'GET /price_trackings/7';
const SEARCH = 'GET /flights/search';
const flight = {
  id: 7,
  kind: 'flight',
  origin: 'London',
  destination: 'Rome',
  depart_date: '2099-03-05',
  adults: 2,
  children_ages: [5],
  currency: 'EUR',
  current_price: 600,
};
const cruise = {
  id: 7,
  kind: 'cruise',
  sailing_id: 'carnival:dream-2099-03-05',
  ship_name: 'Dream',
  cabin_category: 'suite',
  currency: 'USD',
  current_price: 300,
  last_offer_summary: { cabin_prices: { interior: 300, balcony: '500', suite: 0 } },
};
const others = {
  'GET /api/affiliate_config': [200, { enabled: false }] as const,
  'GET /price_trackings': [200, { trackings: [] }] as const,
};

function open(Page: () => React.JSX.Element) {
  renderRouter(
    {
      index: () => (
        <>
          <Page />
          <DialogHost />
        </>
      ),
      'search/price-tracking/index': () => <Text>The list</Text>,
      '(tabs)/my-trips': () => <Text>My Trips</Text>,
      'search/flight-results': () => <Text>Flights</Text>,
    },
    { initialUrl: '/' },
  );
}
const openOwn = (tripId = 0) => open(() => <PriceTrackingDetailScreen id={7} tripId={tripId} />);

beforeEach(() => {
  session.store.setState({ user: { id: 1 } });
  jest.spyOn(console, 'warn').mockImplementation();
});
afterEach(() => act(() => setNetwork({ connected: true, reachable: true })));

test('a price stays when it can’t be looked up again, and a tracking when it can’t be stopped', async () => {
  scriptBackend({
    ...others,
    [ONE]: [[200, { tracking: { ...flight, buy_now: true } }], 'lost'],
    'DELETE /price_trackings/7': [[500, {}], [204]],
  });
  openOwn();
  await screen.findByText('€200');
  screen.getByText('Buy now');
  setNetwork({ connected: false, reachable: false });
  await act(async () => setActive(true));
  await screen.findByText(/^Network connection failed/);
  screen.getByText('€200');

  const stop = async () => {
    fireEvent.press(screen.getByText('Stop tracking'));
    fireEvent.press((await screen.findAllByText('Stop tracking')).at(-1)!);
  };
  await stop();
  await screen.findByText('We couldn’t stop tracking this price');
  fireEvent.press(screen.getByText('OK'));
  screen.getByText('€200');
  await stop();
  await screen.findByText('The list');
});

test('whoever looks at a price again later sees the one of now', async () => {
  const now = (current_price: number) => [200, { tracking: { ...flight, current_price } }] as const;
  scriptBackend({ ...others, [ONE]: [now(600), now(660)] });
  openOwn();
  await screen.findByText('€200');
  await act(async () => setActive(true));
  await screen.findByText('€220');
});

test('a tracking that is gone says so, and who came from a trip finds back to it', async () => {
  scriptBackend({ ...others, [ONE]: [404, {}] });
  openOwn(42);
  await screen.findByText('Tracking not found');
  expect(screen.queryByLabelText('Share')).toBeNull();
  fireEvent.press(screen.getByLabelText('Back'));
  await screen.findByText('My Trips');
  expect(consumeTripCardFocus()).toBe(42);
});

test('a shared price opens for everybody, and leads to flights for the same people', async () => {
  session.store.setState({ user: null });
  const { calls } = scriptBackend({
    'GET /track/a%2Fb.json': [200, { tracking: flight }],
    [SEARCH]: ['lost', [200, { flights: [] }]],
  });
  open(() => <SharedTrackingScreen token="a/b" />);
  const buy = await screen.findByText('Buy now (live price)');
  fireEvent.press(buy);
  await screen.findByText('Could not load current prices');
  fireEvent.press(screen.getByText('OK'));
  screen.getByText('€200');

  fireEvent.press(screen.getByText('Buy now (live price)'));
  await screen.findByText('Flights');
  const { searchParams } = calls.at(-1)!.url;
  expect([searchParams.get('adults'), searchParams.get('children_ages')]).toEqual(['2', '5']);
});

test('a cabin that is sold out gives way to the cheapest', async () => {
  const { calls } = scriptBackend({
    ...others,
    [ONE]: [200, { tracking: cruise }],
    'PATCH /price_trackings/7': [200, { tracking: { ...cruise, cabin_category: '' } }],
  });
  openOwn();
  fireEvent.press(await screen.findByText('Change cabin'));
  fireEvent.press(await screen.findByText('Track: Cheapest cabin · $300'));
  await screen.findByText('Whichever cabin costs the least');
  expect(calls.find(({ name }) => name.startsWith('PATCH'))!.body).toEqual({ cabin_category: '' });
});

test('a cruise has its page before anybody has looked up its price', async () => {
  const tracking = { ...cruise, current_price: null, last_offer_summary: null };
  scriptBackend({ ...others, [ONE]: [200, { tracking }] });
  openOwn();
  await screen.findByText('Looking up the price…');
});
