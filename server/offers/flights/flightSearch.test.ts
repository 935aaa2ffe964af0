/*
 * Tests how places are turned into airports and what flights are then on sale, without a server.
 * The searches run at one fixed moment, so results don't depend on the day the tests are run. One
 * test goes through all pairs of cities in the guide and checks each segment for times that could
 * be flown.
 */
import type { FlightOffer, FlightSegment, FlightStopTime } from '../../../src/records/flightOffer';
import { allCities } from '../../planner/guide/places';
import { allSettlements } from '../../invented/land/settlements';
import { instantAt } from '../localTime';
import { allAirports, airportsOf } from './airports';
import { type FlightSearch, flightOffers } from './flightSearch';

const NOW = Date.parse('2027-03-01T10:00Z');

const codes = (text: string, picked: [number, number] | null = null) =>
  airportsOf(text, picked && { lat: picked[0], lng: picked[1] }).map(({ code }) => code);

/**
 * Defaults to one adult, one way, in euros; whatever is passed in more overrides them.
 */
const offersFor = (from: string, to: string, more: Partial<FlightSearch> = {}) =>
  flightOffers(
    {
      from: airportsOf(from, null),
      to: airportsOf(to, null),
      date: '2027-06-01',
      back: null,
      adults: 1,
      children: [],
      cabin: '',
      currency: 'EUR',
      ...more,
    },
    NOW,
  );

const cheapest = (offers: FlightOffer[]) => Math.min(...offers.map(({ price }) => price.total));

test.each([
  ['LHR', ['LHR']],
  ['jfk', ['JFK']],
  ['Humberto Delgado Airport (LIS), Lisbon, Portugal', ['LIS']],
  ['Lissabon', ['LIS']],
  ['Florenz', ['FLR']],
  ['里斯本', ['LIS']],
  ['Rom', ['FCO', 'CIA']],
  ['باريس', ['CDG', 'ORY']],
  ['Nizza', ['NCE']],
  ['London Heathrow', ['LHR']],
  ['関空', ['KIX']],
  ['羽田空港', ['HND']],
  ['Japan', ['HND', 'KIX', 'NRT', 'ITM']],
  ['Atlantis', []],
])('%s is found', (place, airports) => expect(codes(place)).toEqual(airports));

test('a place that was picked is where it was picked, unless a code says more', () => {
  // The coordinates lie in Texas, so the name Paris must not lead to France. In the last case the
  // code CDG wins over a position near Lisbon.
  expect(codes('Paris', [33.66, -95.56])).toEqual(['DFW']);
  expect(codes('Sintra', [38.8, -9.38])).toEqual(['LIS']);
  expect(codes('CDG', [38.8, -9.38])).toEqual(['CDG']);
});

test('each city can be reached from each other, and every flight is possible', () => {
  const zones = new Map(allAirports().map(({ code, timeZone }) => [code, timeZone]));
  // Stop times are local and carry no zone, so they are turned into instants before they are
  // compared. "T07:30" becomes 450 minutes after midnight in the airport's zone.
  const instant = ({ iataCode, at }: FlightStopTime) => {
    const [, hours, minutes] = /T(\d\d):(\d\d)/.exec(at)!.map(Number);
    return instantAt(at.slice(0, 10), hours * 60 + minutes, zones.get(iataCode)!);
  };
  const isPossible = ({ departure, arrival }: FlightSegment, i: number, all: FlightSegment[]) => {
    const hours = (instant(arrival) - instant(departure)) / 3_600_000;
    // Within an itinerary each segment must leave from where the one before landed, and later than
    // it. The first has none before it and must leave on the date asked for.
    const before = all[i - 1]?.arrival;
    const follows = before
      ? before.iataCode === departure.iataCode && instant(before) < instant(departure)
      : departure.at.startsWith('2027-06-01T');
    return follows && hours > 0.6 && hours < 19;
  };
  const cities = allCities().map(({ city }) => city);
  const faults = cities.flatMap((from) =>
    cities.flatMap((to) => {
      if (from === to) return [];
      const offers = offersFor(from, to);
      // The set holds true and false only when both sources occur. A pair without offers gives an
      // empty set and so counts as a fault.
      const isSoldByBoth = new Set(offers.map(({ source }) => source === 'DUFFEL')).size === 2;
      const flights = offers.flatMap(({ itineraries }) => itineraries);
      const isOnce = new Set(offers.map(({ id }) => id)).size === offers.length;
      const isFine =
        isSoldByBoth && isOnce && flights.every(({ segments }) => segments.every(isPossible));
      // Returns the pair's name rather than a boolean, so a failure shows which cities are
      // affected.
      return isFine ? [] : [`${from}-${to}`];
    }),
  );
  // Nobody flies between neighbours.
  expect(faults).toEqual(['Kyoto-Osaka', 'Munich-Salzburg', 'Osaka-Kyoto', 'Salzburg-Munich']);
});

test('whoever lives in a large town flies to Lisbon from an airport near it', () => {
  const continents =
    'AT CH DE ES FI FR GB IT NO PL SE | AR BR CA CL CO MX PE US | ID IN JP KR TW VN';
  const towns = allSettlements().filter(
    ({ countryCode, population }) => population > 1_000_000 && continents.includes(countryCode),
  );
  const isCutOff = (town: (typeof towns)[number]) => {
    // The town is passed as the picked position too, so its name decides only if it reads as an
    // airport code.
    const from = airportsOf(town.name, town);
    return !from.length || !offersFor(from[0].code, 'LIS').length;
  };
  expect(codes('Hamburg, Germany', [53.55, 10])).toEqual(['HAM']);
  expect(towns.filter(isCutOff).map(({ name }) => name)).toEqual([]);
});

test('over the Atlantic one flies with the clock, and back through the night', () => {
  const [{ itineraries }] = offersFor('LIS', 'JFK', { back: '2027-06-08' });
  // Looks at the first segment of each way, which is the whole way here as flights without a
  // change come first. The dates are local: westwards the clock gains hours on the flight,
  // eastwards it loses them.
  const [out, home] = itineraries.map(({ segments: [{ departure, arrival }] }) => [
    departure.at.slice(0, 10),
    arrival.at.slice(0, 10),
  ]);
  expect(out).toEqual(['2027-06-01', '2027-06-01']);
  expect(home).toEqual(['2027-06-08', '2027-06-09']);
});

test('a price is for the whole party, and rises towards the departure', () => {
  const one = cheapest(offersFor('Lisbon', 'Rome'));
  const family = cheapest(offersFor('Lisbon', 'Rome', { adults: 2, children: [5] }));
  // Two adults and a child under 12 make 2 + 0.8 = 2.8 seats. The tolerance leaves room for
  // rounding.
  expect(family / one).toBeCloseTo(2.8, 2);
  // These are 3 and 66 days after NOW. Both are Thursdays, so the weekday can't explain the
  // difference.
  const [soon, later] = ['2027-03-04', '2027-05-06'].map((date) =>
    cheapest(offersFor('Lisbon', 'Rome', { date })),
  );
  expect(soon).toBeGreaterThan(1.3 * later);
});

test('today, only what hasn’t left yet is on sale', () => {
  const offers = offersFor('Lisbon', 'London', { date: '2027-03-01' });
  const leaves = offers.map(({ itineraries: [out] }) => out.segments[0].departure.at);
  // Without this, an empty list would pass the next check.
  expect(leaves.length).toBeGreaterThan(0);
  // Lisbon is on UTC in early March, so adding Z to the local time gives the true instant.
  expect(leaves.filter((at) => Date.parse(`${at}Z`) < NOW)).toEqual([]);
});
