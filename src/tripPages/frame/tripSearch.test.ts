/*
 * Pins down what the two searches of a trip start with. `tripSearch` is checked for the place in
 * which to look for things to do, `staySearch` for the town and the nights of a hotel. Both take
 * the trip and today's date, so the cases move `today` or the booked nights and leave the plan as
 * it is. Day 1 falls on `from_date`, and a check-out is the morning after the last night.
 */
import type { DayItinerary, Trip } from '@/records/trip';

import { staySearch, tripSearch } from './tripSearch';

const ROME = { latitude: 41.9, longitude: 12.5 };
const FLORENCE = { latitude: 43.8, longitude: 11.3 };

/**
 * One stop a day, Rome on the first and Florence on the second. Without `city` the stops have
 * positions but name no town.
 */
const days = (city?: string) =>
  [ROME, FLORENCE].map((at, i) => ({ id: i, destinations: [{ ...at, city }] }));
const tripOf = (day_itineraries: DayItinerary[]) =>
  ({ id: 5, region: 'Rome and Florence', day_itineraries }) as Trip;

test('a trip whose stops name no town is searched by its region, a day of it where it is', () => {
  const trip = tripOf(days());
  const today = '2027-05-01';
  // A region of two towns has no one position, so the search of the whole trip must not carry a
  // latitude.
  const ofTrip = tripSearch({ trip, today });
  expect(ofTrip).toMatchObject({ destination: 'Rome and Florence' });
  expect(ofTrip).not.toHaveProperty('latitude');
  // The second day lies in Florence: the region stays as the name, while the position narrows the
  // search, as text.
  expect(tripSearch({ trip, today, day: trip.day_itineraries![1] })).toMatchObject({
    destination: 'Rome and Florence',
    latitude: String(FLORENCE.latitude),
  });
  expect(tripSearch({ trip: tripOf(days('Rome')), today })).toHaveProperty('latitude');
});

test('where no bed is known yet, a hotel is searched for all nights in its town', () => {
  const days = ['Rome', 'Florence', 'Pisa Pisa Florence', '', 'Florence Venice', 'Venice'];
  // Each word becomes a stop in that town, in the order of the day.
  const plan = days.map((towns, i) => ({
    id: i,
    day_index: i + 1,
    destinations: towns.split(' ').map((city) => ({ city })),
  }));
  const trip = { ...tripOf(plan), from_date: '2027-05-10', to_date: '2027-05-15' };
  const nightsOn = (today: string) => {
    const { destination, checkInDate, checkOutDate } = staySearch({ trip, today });
    return [destination, checkInDate, checkOutDate];
  };
  expect(nightsOn('2027-05-01')).toEqual(['Rome', '2027-05-10', '2027-05-11']);
  // 12 May has two stops in Pisa but ends in Florence, and the night goes to where the day ends.
  // The 14th ends in Venice, so that is the day to leave.
  expect(nightsOn('2027-05-12')).toEqual(['Florence', '2027-05-12', '2027-05-14']);
});

test.each([
  ['the first nights, wherever most is to be seen', 0, 'Lisbon', '2027-04-16', '2027-04-19'],
  ['those that are left of them', 1, 'Lisbon', '2027-04-17', '2027-04-19'],
  ['the next ones, once a room is booked', 3, 'Porto', '2027-04-19', '2027-04-21'],
  ['the first ones, where each has its room', 5, 'Lisbon', '2027-04-16', '2027-04-19'],
])('a hotel is searched for %s', (_, booked, destination, checkInDate, checkOutDate) => {
  // Nights 16 to 18 April are in Lisbon, 19 and 20 in Porto, and the last day has no bed. `booked`
  // counts the nights from the start that have a room: with 1, the search runs from the 17th to
  // the 19th; with 3, it moves on to Porto; with 5, nothing is left and it returns to the first
  // nights. Porto has far more stops, which must not draw the search there.
  const plan = ['Lisbon', 'Lisbon', 'Lisbon', 'Porto', 'Porto', null].map((bed, i) => ({
    id: i,
    day_index: i + 1,
    destinations: Array(bed === 'Lisbon' ? 1 : 5).fill({ city: bed ?? 'Porto' }),
    location_for_sleep: bed && { city: bed },
    stay: bed && { place_key: bed, source: i < booked ? 'booking' : 'suggested' },
  })) as DayItinerary[];
  const trip = { ...tripOf(plan), from_date: '2027-04-16', to_date: '2027-04-21' };
  const page = { trip, today: '2027-04-01' };
  expect(staySearch(page)).toMatchObject({ destination, checkInDate, checkOutDate });
  // Whatever is booked, there is something to do from the first day on.
  expect(tripSearch(page).destination).toBe('Lisbon');
});

test.each([
  ['before the trip, for the first nights', '2027-05-01', 'Rome', '2027-05-10', '2027-05-13'],
  ['on the way, from tonight on', '2027-05-11', 'Rome', '2027-05-11', '2027-05-13'],
  ['where tonight’s bed is', '2027-05-13', 'Florence', '2027-05-13', '2027-05-15'],
  ['on the last evening', '2027-05-14', 'Florence', '2027-05-14', '2027-05-15'],
  ['though one was to leave', '2027-05-15', 'Florence', '2027-05-15', '2027-05-15'],
])('a hotel is searched for %s (%s)', (_, today, destination, checkInDate, checkOutDate) => {
  // Two of the three stops are in `outing`, the last one in `city`, so a day can be spent mostly
  // away from its bed.
  const day = (day_index: number, city: string, bed: string | null, outing = city) =>
    ({
      id: day_index,
      day_index,
      destinations: [{ city: outing }, { city: outing }, { city }],
      ...(bed && { stay: { place_key: bed }, location_for_sleep: { city: bed } }),
    }) as DayItinerary;
  // Rome has the nights of 10 to 12 May, Florence those of 13 and 14. On the 13th most stops are
  // in Pisa, yet the hotel is searched for in Florence. The 15th has no bed, so check-in and
  // check-out fall on the same day.
  const plan = [
    ...[1, 2, 3].map((index) => day(index, 'Rome', 'Rome')),
    day(4, 'Florence', 'Florence', 'Pisa'),
    day(5, 'Florence', 'Florence'),
    day(6, 'Florence', null),
  ];
  const trip = { ...tripOf(plan), from_date: '2027-05-10', to_date: '2027-05-15' };
  expect(staySearch({ trip, today })).toMatchObject({ destination, checkInDate, checkOutDate });
});
