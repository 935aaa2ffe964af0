import { scriptBackend } from '@/core/client/scriptedBackend';
import * as currentCity from '@/core/location/currentCity';
import { CURRENT_LOCATION } from '@/maps/places/currentLocation';

import { hotelFormRoute } from '../criteria/hotelResultsRoute';
import { publishSearchFormDates } from '../criteria/searchFormDates';
import { createHotelForm } from './createHotelForm';
import { hotelSearchOf, missingIn, readHotelValues } from './hotelValues';

const TODAY = '2030-06-01';
const stay = { checkInDate: '2030-06-10', checkOutDate: '2030-06-13' };
const here = { text: 'Current location', placeId: CURRENT_LOCATION, latitude: 38.7, longitude: -9 };

test.each([
  [{ destination: 'Rome', ...stay }, null],
  [{ latitude: '38.7', longitude: '-9', ...stay }, null],
  [{ destination: ' ', ...stay }, 'hotel.enter_city_or_location'],
  [{ destination: 'Rome', checkOutDate: '2030-06-10' }, 'hotel.select_dates'],
])('with %o is missing: %s', (address, missing) =>
  expect(missingIn(readHotelValues(address, TODAY))).toBe(missing),
);

test('a trip gives its form all who travel, and a night even when it has none', () => {
  const trip = { checkInDate: '2030-06-10', checkOutDate: '2030-06-10', noOfAdults: '12' };
  expect(readHotelValues(trip, TODAY)).toMatchObject({
    end: '2030-06-11',
    rooms: [{ adults: 12, children: [] }],
  });
});

test('who says how many rooms finds everybody in them', () => {
  const roomsFor = (address: object) => readHotelValues({ ...stay, ...address }, TODAY).rooms;
  expect(roomsFor({ noOfRooms: '2' })).toEqual([
    { adults: 2, children: [] },
    { adults: 2, children: [] },
  ]);
  const family = { noOfAdults: '3', noOfKids: '3', childrenAges: '1,6' };
  expect(roomsFor({ noOfRooms: '2', ...family })).toEqual([
    { adults: 2, children: [1, 10] },
    { adults: 1, children: [6] },
  ]);
  // The others stay at home by now.
  expect(roomsFor({ ...family, noOfKids: '1' })).toEqual([{ adults: 3, children: [1] }]);
  expect(roomsFor({ ...family, noOfKids: '0' })).toEqual([{ adults: 3, children: [] }]);
});

test('a search comes back into the form as it was', () => {
  const values = readHotelValues(
    { destination: 'Rome', noOfKids: '2', childrenAges: '6', ...stay },
    TODAY,
  );
  expect(values.rooms).toEqual([{ adults: 2, children: [6, 10] }]);
  const rooms = [...values.rooms, { adults: 1, children: [13] }];
  for (const ratings of [[], [1, 5]]) {
    const changed = { ...values, rooms, ratings };
    const { params } = hotelFormRoute(hotelSearchOf(changed));
    expect(readHotelValues(params, TODAY)).toEqual(changed);
  }
});

test('the name of the city arrives late, and never replaces what was typed since', async () => {
  scriptBackend({ 'GET /hotels/search': [200, {}] });
  let answer = (_: string) => {};
  jest
    .spyOn(currentCity, 'resolveCurrentCity')
    .mockImplementation(() => new Promise((done) => (answer = done)));
  const form = createHotelForm(readHotelValues(stay, TODAY));
  const place = () => form.store.getState().values.place;

  form.changePlace(here);
  expect((await form.search())!.search).toMatchObject({ city: '', latitude: 38.7 });
  form.changePlace({ text: 'Porto' });
  answer('Lisbon');
  await Promise.resolve();
  expect(place()).toEqual({ text: 'Porto' });

  form.changePlace(here);
  answer('Lisbon');
  await new Promise((done) => setTimeout(done, 5));
  expect(place()).toEqual({ text: 'Lisbon', latitude: 38.7, longitude: -9 });

  const stop = form.follow();
  const { formId } = (await form.search())!;
  publishSearchFormDates(formId, { start_date: '2030-06-11', end_date: '2030-06-14' });
  expect(form.store.getState().values).toMatchObject({ start: '2030-06-11', end: '2030-06-14' });
  stop();
});
