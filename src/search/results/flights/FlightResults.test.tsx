import { act, fireEvent, render, screen, within } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { setActive } from '@/platform/app/appState.node';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';

import { latestSearchFormDates } from '../../criteria/searchFormDates';
import { FlightResults } from './FlightResults';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const SEARCH = 'GET /flights/search';
const PRICES = 'GET /flights/date_prices';
const search: FlightSearchParams = {
  start_location: 'LIS',
  end_location: 'FCO',
  start_date: '2099-03-05',
  end_date: '2099-03-09',
  adults: 2,
  children_ages: '',
  one_way: false,
};

const flight = (number: string, total: number, arrival = '2099-03-05T12:00'): FlightOffer => ({
  id: number,
  source: 'PARTNER',
  price: { total, currency: 'EUR' },
  itineraries: [
    {
      duration: 'PT2H',
      segments: [
        {
          carrierCode: 'TP',
          number,
          departure: { iataCode: 'LIS', at: '2099-03-05T09:00' },
          arrival: { iataCode: 'FCO', at: arrival },
          duration: 'PT2H',
        },
      ],
    },
  ],
});
const datePrices = [
  200,
  {
    dates: ['2099-03-05', '2099-03-06'].map((date, i) => ({
      date,
      status: 'ready',
      price: 400 + i,
      currency: 'EUR',
      search: { start_date: date, end_date: `2099-03-${i ? 10 : '09'}` },
    })),
    complete: true,
  },
] as const;

const airlines = () =>
  screen.getAllByText(/^TP\s/).map(({ props }) => props.children.replace('\u00a0', ' '));
const cell = (date: string) => screen.getByTestId(`date-strip-cell-${date}`);

const CONFIG = {
  'GET /api/affiliate_config': [
    200,
    { enabled: true, expedia: { enabled: true, camref: 'x' } },
  ] as const,
};

afterEach(() => act(() => setNetwork({ connected: true, reachable: true })));

test('another date brings its flights, and the form hears of it', async () => {
  let answer = (_: readonly [number, unknown]) => {};
  const slow = new Promise<readonly [number, unknown]>((done) => (answer = done));
  const { calls } = scriptBackend({
    ...CONFIG,
    [SEARCH]: ['lost', slow],
    [PRICES]: datePrices,
  });
  const found = [flight('20', 500), flight('10', 300, '2099-03-06T01:10')];
  render(<FlightResults params={search} formId="form" offers={found} />);
  await screen.findByText('Found 2 flights');
  expect(airlines()).toEqual(['TP 10', 'TP 20']);
  screen.getByText(/\+1/);
  await screen.findByText('€201');
  within(cell('2099-03-05')).getByText('€150');

  fireEvent.press(cell('2099-03-06'));
  await screen.findByText(/^Network connection failed/);
  expect(cell('2099-03-05')).toBeChecked();
  expect(latestSearchFormDates('form')).toBeUndefined();

  fireEvent.press(screen.getByText('Try again'));
  await screen.findByText('Searching for flights…');
  expect(airlines()).toEqual(['TP 10', 'TP 20']);
  expect(cell('2099-03-06')).toBeChecked();
  // Whoever has chosen that day doesn't want a flight of the other one.
  fireEvent.press(screen.getByRole('button', { name: /^Track price: TP 10/ }));
  await act(async () => answer([200, { flights: [flight('30', 350)] }]));
  await screen.findByText('Found 1 flight');
  expect(calls.filter(({ name }) => name.startsWith('POST'))).toEqual([]);
  expect(latestSearchFormDates('form')).toEqual({
    start_date: '2099-03-06',
    end_date: '2099-03-10',
  });
  const asked = calls.filter(({ name }) => name === SEARCH).at(-1)!.url.searchParams;
  expect([asked.get('start_date'), asked.get('end_date')]).toEqual(['2099-03-06', '2099-03-10']);
});

test('without a network it is said at once, and the search is made when there is one', async () => {
  setNetwork({ connected: false, reachable: false });
  scriptBackend({
    ...CONFIG,
    [SEARCH]: [[200, { flights: [flight('10', 300)] }], 'lost', [200, { flights: [] }]],
    [PRICES]: datePrices,
  });
  render(<FlightResults params={search} />);
  screen.getByText(/^Network connection failed/);
  screen.getByText('Flight Search');
  act(() => setNetwork({ connected: true, reachable: true }));
  await screen.findByText('Found 1 flight');

  await screen.findByText('€201');
  act(() => setNetwork({ connected: false, reachable: false }));
  fireEvent.press(cell('2099-03-06'));
  await screen.findByText(/^Network connection failed/);
  act(() => setNetwork({ connected: true, reachable: true }));
  await screen.findByText('No flights found');
  expect(cell('2099-03-06')).toBeChecked();
});

test('whoever looks at them again later sees the prices of now', async () => {
  const found = (total: number) => [200, { flights: [flight('10', total)] }] as const;
  const { calls, names } = scriptBackend({
    ...CONFIG,
    [SEARCH]: [found(300), new Promise(() => {}), found(320)],
    [PRICES]: datePrices,
  });
  render(<FlightResults params={search} />);
  await screen.findByText(/^€300/);
  await act(async () => setActive(true));
  expect(names().filter((name) => name === SEARCH)).toHaveLength(1);

  // Another day was asked for, and given up before its flights were there.
  await screen.findByText('€201');
  fireEvent.press(cell('2099-03-06'));
  fireEvent.press(cell('2099-03-05'));
  await act(() => clock.advance(3_600_000));
  await act(async () => setActive(true));
  await screen.findByText(/^€320/);
  const asked = calls.filter(({ name }) => name === SEARCH).at(-1)!.url.searchParams;
  expect(asked.get('start_date')).toBe('2099-03-05');
});

test('who comes for a tracked flight hears when it is gone, but not on other days', async () => {
  scriptBackend({
    ...CONFIG,
    [SEARCH]: [200, { flights: [flight('30', 350)] }],
    [PRICES]: datePrices,
  });
  const found = [flight('20', 500), flight('10', 300)];
  const page = render(<FlightResults params={search} offers={found} tracked="TP20" />);
  await screen.findByText('Found 2 flights');
  expect(screen.queryByText(/^This flight is no longer on sale/)).toBeNull();
  page.unmount();

  render(<FlightResults params={search} offers={found} tracked="TP7" />);
  await screen.findByText(/^This flight is no longer on sale/);
  await screen.findByText('€201');
  fireEvent.press(cell('2099-03-06'));
  await screen.findByText('Found 1 flight');
  expect(screen.queryByText(/^This flight is no longer on sale/)).toBeNull();
});

test('who may pay in the app does so where the supplier sells to it', async () => {
  await session.signIn('token', { id: 1, is_admin: true });
  scriptBackend({
    ...CONFIG,
    [PRICES]: datePrices,
  });
  const sold = { ...flight('10', 300), source: 'DUFFEL' };
  render(<FlightResults params={search} offers={[sold, flight('20', 500)]} />);
  await screen.findByRole('button', { name: 'Book Now: TP 10, LIS → FCO' });
  screen.getByRole('button', { name: 'Book on Expedia: TP 20, LIS → FCO' });
});
