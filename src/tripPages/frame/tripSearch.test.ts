import type { DayItinerary, Trip } from '@/records/trip';

import { tripSearch } from './tripSearch';

const ROME = { latitude: 41.9, longitude: 12.5 };
const FLORENCE = { latitude: 43.8, longitude: 11.3 };

const days = (city?: string) =>
  [ROME, FLORENCE].map((at, i) => ({ id: i, destinations: [{ ...at, city }] }));
const tripOf = (day_itineraries: DayItinerary[]) =>
  ({ id: 5, region: 'Rome and Florence', day_itineraries }) as Trip;

test('a trip whose stops name no town is searched by its region, a day of it where it is', () => {
  const trip = tripOf(days());
  const today = '2027-05-01';
  const ofTrip = tripSearch({ trip, today });
  expect(ofTrip).toMatchObject({ destination: 'Rome and Florence' });
  expect(ofTrip).not.toHaveProperty('latitude');
  expect(tripSearch({ trip, today, day: trip.day_itineraries![1] })).toMatchObject({
    destination: 'Rome and Florence',
    latitude: String(FLORENCE.latitude),
  });
  expect(tripSearch({ trip: tripOf(days('Rome')), today })).toHaveProperty('latitude');
});

test('a hotel is searched for the nights in its town', () => {
  const day = (day_index: number, city: string) =>
    ({
      id: day_index,
      day_index,
      destinations: [{ city }],
      stay: { place_key: city },
    }) as DayItinerary;
  const plan = [day(1, 'Rome'), day(2, 'Florence'), day(3, 'Florence'), day(4, 'Florence')];
  const trip = { ...tripOf(plan), from_date: '2027-05-10', to_date: '2027-05-14' };
  expect(tripSearch({ trip, today: '2027-05-01' })).toMatchObject({
    destination: 'Florence',
    checkInDate: '2027-05-11',
    checkOutDate: '2027-05-14',
  });
});
