import { scriptBackend } from '@/core/client/scriptedBackend';
import type { CommandArgs } from '@/records/voiceCommand';

import { withTripStay } from './withTripStay';

const dates = { from_date: '2200-06-08', to_date: '2200-06-14' };
const trip_context = {
  region: 'Italy',
  no_of_adults: 2,
  no_of_kids: 1,
  ...dates,
  stays: [
    { city: 'Rome', checkin: '2200-06-08', checkout: '2200-06-11' },
    { city: 'Florence', checkin: '2200-06-11', checkout: '2200-06-14' },
  ],
};

const day_itineraries = [
  { id: 1, day_index: 1, trip_region: 'Rome, Italy', destinations: [{ id: 1, name: 'Pantheon' }] },
  {
    id: 4,
    day_index: 4,
    trip_region: 'Florence, Italy',
    destinations: [{ id: 2, name: 'Uffizi Gallery', other_names: ['Uffizien'] }],
  },
];

async function search(args: CommandArgs, trip = dates) {
  scriptBackend({
    'GET /users/7/user_trip_preferences': [200, { trips: [{ id: 3, ...trip }] }],
    'GET /audio_commands/search_trips': [200, { count: 1, trips: [{ id: 3 }] }],
    'GET /price_trackings': [200, { trackings: [], trip_context }],
    'GET /users/7/user_trip_preferences/3': [200, { id: 3, ...dates, day_itineraries }],
  });
  return (await withTripStay({ command: 'SearchHotels', args }, { userId: '7' })).args;
}

test('hotels where a trip leads are for its nights there and its travellers, unless others are named', async () => {
  const nights = { check_in_date: '2200-06-11', check_out_date: '2200-06-14' };
  expect(await search({ region: 'Florence' })).toEqual({
    region: 'Florence',
    no_of_adults: '2',
    no_of_kids: '1',
    ...nights,
  });
  expect(await search({ region: 'Florence', no_of_adults: 4 })).toEqual({
    region: 'Florence',
    no_of_adults: 4,
    ...nights,
  });
  const own = { region: 'Rome', check_in_date: '2200-06-20' };
  expect(await search(own)).toEqual({ ...own, no_of_adults: '2', no_of_kids: '1' });
});

test.each(['Uffizien', 'Uffizien, Florenz', 'Florenz'])(
  'hotels near %s are for the nights in its town',
  async (region) => {
    expect(await search({ region })).toMatchObject({
      check_in_date: '2200-06-11',
      check_out_date: '2200-06-14',
    });
  },
);

test('hotels in the whole country are for the whole trip', async () => {
  expect(await search({ region: 'Italy' })).toMatchObject({
    check_in_date: '2200-06-08',
    check_out_date: '2200-06-14',
  });
});

test('a trip that is over says nothing of the next stay', async () => {
  const args = { region: 'Rome' };
  expect(await search(args, { from_date: '2020-06-08', to_date: '2020-06-14' })).toEqual(args);
});
