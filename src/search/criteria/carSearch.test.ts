import { generateAffiliateLinks } from '@/offers/partners/partnerLinks';

import { type CarSearch, carWish } from './carSearch';

const paris = {
  text: 'Paris',
  placeId: 'p',
  secondaryText: 'France',
  latitude: 48.85,
  longitude: 2.35,
};
const search: CarSearch = {
  pickup: paris,
  dropoff: null,
  pickupDate: '2025-06-01',
  pickupTime: '10:00',
  dropoffDate: '2025-06-04',
  dropoffTime: '13:00',
};

test('a car is rented where it was picked, and comes back there unless somebody says otherwise', () => {
  const config = { enabled: true, car_rental: { enabled: true, camref: 'x' } };
  const pageFor = (change: Partial<CarSearch>) => {
    const [{ url }] = generateAffiliateLinks('car', carWish({ ...search, ...change })!, config);
    return new URL(decodeURIComponent(new URL(url).searchParams.get('landingPage')!)).searchParams;
  };
  expect(Object.fromEntries(pageFor({}))).toMatchObject({ locn: 'Paris, France', olat: '48.85' });
  expect(pageFor({}).has('loc2')).toBe(false);
  expect(pageFor({ dropoff: { text: 'Lyon' } }).get('loc2')).toBe('Lyon');
});

test.each([
  { pickup: { text: ' ' } },
  { dropoff: { text: '' } },
  { dropoffDate: '' },
  { dropoffDate: search.pickupDate, dropoffTime: '09:30' },
])('there is nothing to ask for with %o', (change) =>
  expect(carWish({ ...search, ...change })).toBeNull(),
);
