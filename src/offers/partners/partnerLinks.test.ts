import type { AffiliateConfig } from '@/records/affiliateConfig';
import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';

import { flightLinks, generateAffiliateLinks } from './partnerLinks';

const referred = { enabled: true, camref: 'cam1' };
const all: AffiliateConfig = {
  enabled: true,
  expedia: { ...referred, adref: 'ad1' },
  hotels_com: referred,
  vrbo: referred,
  car_rental: referred,
  cruise: referred,
  agoda: { enabled: true, affiliate_id: '77' },
  viator: { enabled: true, affiliate_id: '88' },
  getyourguide: { enabled: true, affiliate_id: '99' },
};

/** The page on which a traveller ends, without the stand-in for its site. */
function landing(link: { url: string } | undefined): string {
  const url = new URL(link!.url);
  const page = new URL(url.searchParams.get('landingPage') ?? url);
  return page.pathname.replace(/^\/partners\/[^/]+/, '') + page.search;
}

const search: FlightSearchParams = {
  start_location: 'CDG',
  end_location: 'JFK',
  start_date: '2025-06-01',
  end_date: '2025-06-10',
  adults: 2,
  children_ages: '5',
  one_way: false,
};

test('a flight search arrives at the partner as it was asked for', () => {
  const [link] = flightLinks(search, all);
  expect(landing(link)).toBe(
    '/Flights-Search?trip=roundtrip&leg1=from:CDG,to:JFK,departure:06/01/2025TANYT' +
      '&leg2=from:JFK,to:CDG,departure:06/10/2025TANYT' +
      '&passengers=adults:2,children:1[5],infantinlap:N' +
      '&options=cabinclass:economy,maxhops:1,nopenalty:N&mode=search&pageId=0',
  );
  expect(link.url).toMatch(/\/expedia\.com\/affiliate\?siteid=cam1&.+&camref=cam1&adref=ad1$/);
});

test('what was typed changes nothing else in the address', () => {
  const typed = { ...search, start_location: 'A&trip=x#y', one_way: true };
  const page = new URL(landing(flightLinks(typed, all)[0]), 'https://x.example');
  expect(page.searchParams.getAll('trip')).toEqual(['oneway']);
  expect(page.searchParams.get('leg1')).toMatch(/^from:A&trip=x#y,to:JFK/);
  expect(page.searchParams.has('leg2')).toBe(false);
});

test('an offer has its own airports, and the days that its airports count', () => {
  const leg = (from: string, to: string, at: string) => ({
    duration: 'PT8H',
    segments: [
      {
        carrierCode: 'AF',
        number: '1',
        duration: 'PT8H',
        departure: { iataCode: from, at },
        arrival: { iataCode: to, at },
      },
    ],
  });
  const offer: FlightOffer = {
    id: '1',
    source: 'DUFFEL',
    price: { total: 1, currency: 'EUR' },
    itineraries: [
      leg('ORY', 'EWR', '2025-06-01T23:30:00-11:00'),
      leg('JFK', 'CDG', '2025-06-09T00:10:00'),
    ],
  };
  const page = landing(flightLinks({ ...search, start_location: 'Paris' }, all, offer)[0]);
  expect(page).toContain('leg1=from:ORY,to:EWR,departure:06/01/2025TANYT');
  expect(page).toContain('departure:06/09/2025TANYT');
});

const paris = { latitude: 48.856614, longitude: 2.352222 };
const hotel = {
  destination: 'Paris',
  position: paris,
  checkinDate: '2025-06-01',
  checkoutDate: '2025-06-03',
  rooms: [
    { adults: 2, children: [5] },
    { adults: 1, children: [9, 12] },
  ],
};

test('hotels are offered by all who may, in their order', () => {
  const stay = 'latLong=48.85661%2C2.35222&startDate=2025-06-01&endDate=2025-06-03&adults=3';
  const family = 'rooms=2&children=3&childrenAges=5,9,12';
  expect(generateAffiliateLinks('hotel', hotel, all).map(landing)).toEqual([
    `/Hotel-Search?destination=Paris&${stay}&${family}`,
    `/Hotel-Search?destination=Paris&${stay}&${family}`,
    `/search?destination=Paris&${stay}&children=1_5%2C1_9%2C1_12`,
    '/search?city=Paris&checkIn=2025-06-01&checkOut=2025-06-03&rooms=2&adults=3&cid=77',
  ]);
  const some = { ...all, expedia: { enabled: true, camref: '' }, vrbo: { camref: 'cam1' } };
  const providers = (config: AffiliateConfig | null) =>
    generateAffiliateLinks('hotel', hotel, config).map(({ provider }) => provider);
  expect(providers(some)).toEqual(['hotels_com', 'agoda']);
  expect(providers({ ...all, enabled: false })).toEqual([]);
  expect(providers(null)).toEqual([]);
});

test('cars, cruises and tours', () => {
  const pickup = { location: 'Nice Airport', date: '2025-06-01', time: '13:05' };
  const dropoff = { location: 'Paris', position: paris, date: '2025-06-03', time: '00:15' };
  expect(generateAffiliateLinks('car', { pickup, dropoff }, all).map(landing)).toEqual([
    '/carsearch?locn=Nice%20Airport&loc2=Paris&dlat=48.85661&dlon=2.35222' +
      '&date1=06/01/2025&time1=105PM&date2=06/03/2025&time2=1215AM',
    '/carsearch?locn=Nice%20Airport&loc2=Paris&dlat=48.85661&dlon=2.35222' +
      '&d1=2025-06-01&d2=2025-06-03&date1=06/01/2025&date2=06/03/2025&time1=105PM&time2=1215AM',
  ]);
  const cruise = {
    startDate: '2025-06-01',
    endDate: '2025-07-01',
    destinations: ['CARIB', 'EURO'],
  };
  expect(generateAffiliateLinks('cruise', cruise, all).map(landing)).toEqual([
    '/swift/cruise?destinations=CARIB%2CEURO&startdate=06-01-2025&enddate=07-01-2025' +
      '&minduration=3&maxduration=9',
  ]);
  const tours = (wish: { destination: string; activityId?: string }) =>
    generateAffiliateLinks('activity', wish, all).map(landing);
  expect(tours({ destination: 'Rome' })).toEqual(['/Rome/d-g?pid=88', '/s/?q=Rome&partner_id=99']);
  expect(tours({ destination: 'Rome', activityId: '12P3' })).toEqual([
    '/tours/12P3?pid=88',
    '/activity/12P3?partner_id=99',
  ]);
});
