import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import type { CruiseSailing, CruiseScrape } from '@/records/cruiseSailing';

import { readCruiseForm } from '../../criteria/cruiseResultsRoute';
import { CruiseResults } from './CruiseResults';

const SAILINGS = 'GET /cruise_sailings';
const SCRAPE = 'GET /cruise_scrapes/7';
const CONFIG = { 'GET /api/affiliate_config': [200, { enabled: false }] as const };
const form = readCruiseForm({ start_date: '2099-03-01', end_date: '2099-03-31' });

const sailing = (ship: string, interior: number, site: string): CruiseSailing => ({
  sailing_id: `carnival:${ship}`,
  ship_name: ship,
  sail_date: '2099-03-05',
  nights: 3,
  cabin_prices: { interior },
  booking_url: `https://${site}/book`,
});
const found = [
  sailing('Dear', 900, 'www.carnival.com'),
  sailing('Cheap', 300, 'carnival.com.evil.example'),
];
const answer = (status: CruiseScrape['status'], sailings: CruiseSailing[] = []) =>
  [200, { enabled: true, sailings, scrape: { id: 7, status } }] as const;
const heard = (status: CruiseScrape['status']) => [200, { scrape: { id: 7, status } }] as const;
const wait = (ms: number) => act(() => clock.advance(ms));

afterEach(() => act(() => setNetwork({ connected: true, reachable: true })));

test('prices come in while one reads, also after they got lost on the way', async () => {
  const { calls } = scriptBackend({
    ...CONFIG,
    [SAILINGS]: [answer('pending'), 'lost', answer('pending'), answer('running', found)],
    [SCRAPE]: ['lost', heard('running'), heard('succeeded'), heard('succeeded')],
  });
  render(<CruiseResults form={form} />);
  await screen.findByText('Looking up today’s prices…');
  await wait(8000);
  screen.getByText('Looking up today’s prices…');
  await wait(4000);
  await screen.findByText('We couldn’t get the prices');

  fireEvent.press(screen.getByText('Try again'));
  await screen.findByText('Looking up today’s prices…');
  await wait(4000);
  await screen.findByText('2 cruises · Carnival');
  expect(screen.queryByText(/^We’re looking up new prices/)).toBeNull();
  expect(screen.getAllByText(/^(Cheap|Dear)$/).map(({ props }) => props.children)).toEqual([
    'Cheap',
    'Dear',
  ]);
  screen.getByLabelText(/^Book with Carnival: Dear/);
  expect(screen.getAllByText('Book with Carnival')).toHaveLength(1);
  const asked = calls.filter(({ name }) => `${name}` === SAILINGS);
  expect(asked.map(({ url }) => url.searchParams.get('retry'))).toEqual([null, null, '1', null]);
});

test('old prices stay while new ones are gathered, and nobody waits for ever', async () => {
  scriptBackend({
    ...CONFIG,
    [SAILINGS]: answer('running', found),
    [SCRAPE]: heard('running'),
  });
  render(<CruiseResults form={form} />);
  await screen.findByText(/^We’re looking up new prices/);
  screen.getByText('Cheap');
  await wait(184_000);
  screen.getByText('Cheap');
  expect(screen.queryByText(/^We’re looking up new prices/)).toBeNull();
});

test('without a network it is said at once, and the search is made when there is one', async () => {
  setNetwork({ connected: false, reachable: false });
  scriptBackend({ ...CONFIG, [SAILINGS]: answer('succeeded', found) });
  render(<CruiseResults form={form} />);
  screen.getByText(/^Network connection failed/);
  act(() => setNetwork({ connected: true, reachable: true }));
  await screen.findByText('2 cruises · Carnival');
});

test('a cruise that was looked for from a trip is tracked for that trip', async () => {
  await session.signIn('token', { id: 1 });
  const { calls } = scriptBackend({
    ...CONFIG,
    [SAILINGS]: answer('succeeded', found),
    'GET /price_trackings': [200, { trackings: [] }],
    'POST /price_trackings': [200, { tracking: { id: 3, kind: 'cruise' } }],
  });
  render(<CruiseResults form={form} tripId={7} />);
  fireEvent.press(await screen.findByLabelText('Track price: Cheap, Thu, Mar 5, 2099'));
  await wait(0);
  const asked = calls.find(({ name }) => name === 'POST /price_trackings');
  expect(asked?.body).toMatchObject({ user_trip_preference_id: 7 });
});

test('a cruise that the search knows to be tracked isn’t offered to be tracked again', async () => {
  const [, body] = answer('succeeded', found);
  scriptBackend({
    ...CONFIG,
    [SAILINGS]: [200, { ...body, tracked: { 'carnival:Cheap': 3 } }],
    'GET /price_trackings': [200, { trackings: [] }],
  });
  render(<CruiseResults form={form} />);
  await screen.findByLabelText(/^Tracking price: Cheap/);
  screen.getByLabelText(/^Track price: Dear/);
});
