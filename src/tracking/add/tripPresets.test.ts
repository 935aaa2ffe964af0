import { tripPresets } from './tripPresets';

const trip = { id: 1, region: 'Lisbon', from_date: '2099-03-05', to_date: '2099-03-12' };
const home = { text: 'Paris' };
const stay = { city: 'Porto', checkin: '2099-03-05', checkout: '2099-03-08' };

test('a trip that nobody knows more of is one city, there and back', () => {
  const { firstLeg, wayOf, stays, party, rooms } = tripPresets(trip, null);
  expect(wayOf(firstLeg, home)).toEqual({
    from: home,
    to: { text: 'Lisbon' },
    oneWay: false,
    start: '2099-03-05',
    end: '2099-03-12',
  });
  expect(stays).toEqual([{ place: { text: 'Lisbon' }, start: '2099-03-05', end: '2099-03-12' }]);
  expect([party.adults, rooms[0].adults]).toEqual([1, 2]);
});

test('one flies home from where the trip ends, and sleeps where the backend says', () => {
  const { firstLeg, wayOf, stays, party } = tripPresets(trip, {
    arrival_city: 'Porto',
    departure_city: 'Faro',
    no_of_adults: '2',
    no_of_kids: 1,
    departure_point: { lat: 37, lng: -8 },
    stays: [stay, { city: '', checkin: '2099-03-08', checkout: '' }],
  });
  expect(firstLeg).toBe('outbound');
  expect(wayOf('outbound', home)).toMatchObject({
    from: home,
    to: { text: 'Porto' },
    oneWay: true,
  });
  expect(wayOf('return', home)).toMatchObject({
    from: { text: 'Faro', latitude: 37 },
    to: home,
    start: '2099-03-12',
    oneWay: true,
  });
  expect(stays.map(({ place, start, end }) => [place.text, start, end])).toEqual([
    ['Porto', '2099-03-05', '2099-03-08'],
    ['Lisbon', '2099-03-08', '2099-03-12'],
  ]);
  expect([party.adults, party.children.length]).toEqual([2, 1]);
});

test('once the trip is under way, its trackings begin today', () => {
  const { wayOf, stays, rooms } = tripPresets(
    trip,
    {
      no_of_adults: 2,
      no_of_kids: 2,
      children_ages: [6],
      stays: [stay, { city: 'Faro', checkin: '2099-03-08', checkout: '2099-03-12' }],
    },
    '2099-03-09',
  );
  expect(wayOf('outbound', home).start).toBe('2099-03-09');
  expect(stays).toEqual([{ place: { text: 'Faro' }, start: '2099-03-09', end: '2099-03-12' }]);
  expect(rooms).toEqual([{ adults: 2, children: [6, 10] }]);
});
