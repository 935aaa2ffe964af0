import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { router } from '@/core/ui/router';
import type { AgencyPackage, PackageParty } from '@/records/agencyPackage';
import type { TripCardPage } from '@/trips/cardPage.types';

import { differenceText } from './differences';
import { PackageRecommendationsCard } from './PackageRecommendationsCard';
import { reasonText } from './reasonText';
import { tourPrice } from './tourPrice';

const tour = (id: number, more: Partial<AgencyPackage> = {}): AgencyPackage => ({
  id,
  title: `Tour ${id}`,
  price_cents: 120_000,
  agency: { id: 1, slug: 'rio', name: 'Rio' },
  ...more,
});
const family: PackageParty = {
  ok: true,
  children_ages: [5],
  travelers: 3,
  total_cents: 300_000,
};

test.each([
  [{}, { price: 'US$1,200 per person' }],
  [{ party: { ...family, children_ages: [] } }, { price: 'US$1,200 per person' }],
  [{ party: family }, { price: 'US$3,000 for your family', note: '' }],
  [{ kind: 'custom', party: family }, { chip: 'Planned for your dates · from US$3,000 for 3' }],
  [{ party: { ...family, ok: false, reason_text: 'From 12' } }, { refusal: 'From 12' }],
])('%j costs %j', (more, price) => expect(tourPrice(tour(1, more))).toEqual(price));

test.each([
  ['length', { min_days: 5 }, '5 days'],
  ['length', { no_of_days: 0, min_days: 5 }, 'Different length'],
  ['few_seats', {}, 'Only 0 seats left'],
  ['min_age', { party: { ...family, reason: 'adults_only' } }, 'Adults only'],
  ['no_child_price', { party: family }, 'No child price: 3 × US$1,200'],
  ['moon_phase', {}, 'moon_phase'],
])('%s of %j reads "%s"', (code, more, text) =>
  expect(differenceText('en', code, tour(1, more))).toBe(text),
);

test('a tour says why it was picked', () => {
  const plain = (reason: Parameters<typeof reasonText>[1]) =>
    reasonText('en', reason).replace(/[\u2068\u2069]/g, '');
  expect(plain({ kind: 'trip', trip_name: 'Rome' })).toBe('For your trip “Rome”');
  const search = { kind: 'search', search_kind: 'flights', place: 'Peru' };
  expect(plain(search)).toBe('Because you searched packages in Peru');
  expect(plain({ ...search, start_on: '2019-05-01', end_on: '2019-05-09' })).toMatch(
    / · May 1–May 9$/,
  );
});

test('recommendations go with the last one, and come back when they could not be stopped', async () => {
  const path = '/api/mobile/package_recommendations';
  let refuse = () => {};
  const { calls } = scriptBackend({
    [`GET ${path}`]: [200, { packages: [tour(1), tour(2)] }],
    [`POST ${path}/dismiss`]: 'lost',
    'PATCH /api/mobile/user_preferences': new Promise((done) => (refuse = () => done([500]))),
  });
  render(<PackageRecommendationsCard page={{ trip: { id: 7 } } as TripCardPage} />);
  await screen.findByText('Tour 1');
  const press = (name: string) => act(async () => fireEvent.press(screen.getByLabelText(name)));

  await press('Stop these recommendations');
  expect(screen.queryByText('Tour 1')).toBeNull();
  await act(async () => refuse());
  await press('Not interested: Tour 1');
  expect(screen.queryByText('Tour 1')).toBeNull();
  expect(calls.at(-1)?.body).toEqual({ package_id: 1, user_trip_preference_id: 7 });
  await press('Not interested: Tour 2');
  expect(screen.toJSON()).toBeNull();
});

test('a question that is asked from a trip is asked for all who come along', async () => {
  const push = jest.spyOn(router, 'push').mockImplementation(() => undefined);
  scriptBackend({
    'GET /api/mobile/package_recommendations': [200, { packages: [tour(1)] }],
  });
  const trip = { id: 7, no_of_adults: 3, no_of_kids: 2 };
  render(<PackageRecommendationsCard page={{ trip } as TripCardPage} />);
  fireEvent.press(await screen.findByLabelText('Ask: Tour 1'));
  expect(push.mock.calls[0][0]).toContain('travelers=5');
});
