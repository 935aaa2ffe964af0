import type { FlightOffer } from '../../src/records/flightOffer';
import type { FlightTracking, PriceTracking } from '../../src/records/priceTracking';
import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeEach(async () => {
  server = await startTestServer();
});
afterEach(() => server.close());

const DAY = 86_400_000;
const dayFrom = (days: number) => new Date(Date.now() + days * DAY).toISOString().slice(0, 10);

const flight = {
  kind: 'flight',
  ...{ origin: 'London', destination: 'Rome', one_way: false, adults: 2, children_ages: [5] },
  ...{ depart_date: dayFrom(40), return_date: dayFrom(44), cabin_class: 'ECONOMY' },
};

async function guest() {
  const phone = openPhone(server.origin);
  await phone.beGuest();
  await phone.call('PATCH', '/profile', { user: { preferred_currency: 'EUR' } });
  const search = async (): Promise<FlightOffer[]> => {
    const asked = {
      ...{ start_location: 'London', end_location: 'Rome', adults: '2', children_ages: '5' },
      ...{ start_date: flight.depart_date, end_date: flight.return_date },
    };
    const { flights } = await phone.get(`/flights/search?${new URLSearchParams(asked)}`);
    return flights.sort((a: FlightOffer, b: FlightOffer) => a.price.total - b.price.total);
  };
  const watch = async (body: object): Promise<any> =>
    (await phone.post('/price_trackings', body)).tracking;
  const letPass = (days: number) => phone.post('/dev/clock', { addMs: days * DAY });
  return { ...phone, search, watch, letPass };
}

test('a watch costs what the search shows, day after day, until the journey begins', async () => {
  const phone = await guest();
  const [cheapest, , other] = await phone.search();
  const numbers = other!.itineraries.flatMap(({ segments }) =>
    segments.map(({ carrierCode, number }) => `${carrierCode}${number}`),
  );
  const any = await phone.watch({ ...flight, currency: 'EUR', initial_price: 99_999 });
  const picked = await phone.watch({ ...flight, currency: 'EUR', flight_numbers: numbers });
  expect(any).toMatchObject({ initial_price: cheapest!.price.total, drop_pct: 0, points: 1 });
  expect(picked.current_price).toBe(other!.price.total);

  await phone.letPass(10);
  const [later] = await phone.search();
  const { tracking } = await phone.get(`/price_trackings/${any.id}`);
  expect(tracking.price_series).toHaveLength(11);
  expect(tracking.price_series[0].price).toBe(cheapest!.price.total);
  expect(tracking.current_price).toBe(later!.price.total);

  await phone.letPass(32);
  const { trackings, used } = await phone.get('/price_trackings');
  expect(used).toBe(0);
  for (const old of trackings as PriceTracking[]) {
    expect(old.outdated).toBe(true);
    expect(old.current_price).toBe(old.price_series!.at(-1)!.price);
  }
});

test('a changed watch forgets the airports of its old place, and compares with its own first price', async () => {
  const phone = await guest();
  const { id } = await phone.watch({ ...flight, origin_iata: 'LHR', destination_iata: 'FCO' });
  await phone.letPass(5);
  const change = async (fields: object): Promise<FlightTracking> =>
    (await phone.call('PATCH', `/price_trackings/${id}`, fields)).body.tracking;
  expect(await change({ adults: 2 })).toMatchObject({ points: 6 });
  expect(await change({ destination: 'Lisbon', return_date: null, one_way: true })).toMatchObject({
    ...{ origin_iata: 'LHR', destination_iata: null, return_date: null, one_way: true },
    ...{ points: 1, drop_pct: 0 },
  });
  expect(await change({ return_date: dayFrom(44) })).toMatchObject({ one_way: false });
  expect(await change({ origin: 'Atlantis' })).toMatchObject({
    current_price: null,
    poll_error: { code: 'airport_not_found', location: 'Atlantis' },
  });
});

test('a room is followed under its name in any language, and a cruise by its cheapest cabin', async () => {
  const phone = await guest();
  const dates = `check_in_date=${dayFrom(40)}&check_out_date=${dayFrom(43)}`;
  const { hotels } = await phone.get(`/hotels/search?city=Rome&${dates}&locale=ja`);
  const { hotelId: hotel_id } = hotels[0];
  const asked = `hotel_id=${hotel_id}&${dates}&adults=2&locale=ja`;
  const { hotel } = await phone.get(`/hotels/details?${asked}`);
  const { name: room_name, board, price } = hotel.rooms.at(-1);
  const stay = { kind: 'hotel', hotel_id, checkin: dayFrom(40), checkout: dayFrom(43), adults: 2 };
  const watched = await phone.watch({ ...stay, room_name, board });
  expect(watched).toMatchObject({ current_price: price, nights: 3, room_name });
  expect(watched.last_offer_summary.room).not.toBe(room_name);

  const sailings = () =>
    phone.get(`/cruise_sailings?start_date=${dayFrom(40)}&end_date=${dayFrom(70)}`);
  await sailings();
  await phone.post('/dev/clock', { addMs: 15_000 });
  const [{ sailing_id, lowest_price, ship_name }] = (await sailings()).sailings;
  const cruise = await phone.watch({ kind: 'cruise', sailing_id });
  expect(cruise).toMatchObject({ current_price: lowest_price, ship_name });
  expect((await sailings()).tracked).toEqual({ [sailing_id]: cruise.id });
});

test('guests have a limit, keep their watches when they sign in, and nobody reads those of others', async () => {
  const phone = await guest();
  for (let i = 0; i < 5; i++) await phone.watch(flight);
  const refused = await phone.call('POST', '/price_trackings', flight);
  expect(refused).toMatchObject({ status: 403, body: { upgrade_required: true } });
  await phone.signInWithGoogle('Ada');
  const { trackings } = await phone.get('/price_trackings');
  expect(trackings).toHaveLength(5);

  const stranger = openPhone(server.origin);
  expect(await stranger.get('/price_trackings')).toMatchObject({ trackings: [], used: 0 });
  const { pathname } = new URL(trackings[0].shareable_url);
  const shared = await stranger.get(`${pathname}.json`);
  expect(shared.tracking.current_price).toBe(trackings[0].current_price);
  await stranger.beGuest();
  const { id } = trackings[0];
  for (const method of ['GET', 'PATCH', 'DELETE'])
    expect((await stranger.call(method, `/price_trackings/${id}`)).status).toBe(404);
  expect((await phone.call('DELETE', `/price_trackings/${id}`)).status).toBe(204);
  expect((await stranger.call('GET', `${pathname}.json`)).status).toBe(404);
});

test('watches of one route are compared, and each drop is told once', async () => {
  const phone = openPhone(server.origin);
  await phone.post('/dev/clock', { now: '2027-03-01T12:00:00Z' });
  const { token, user } = await phone.post('/dev/sample', { name: 'rosa' });
  const rosa = openPhone(server.origin, token);
  const { groups } = await rosa.get('/price_trackings/comparison');
  expect(groups).toHaveLength(1);
  const members: FlightTracking[] = groups[0].trackings;
  expect(members.map(({ points }) => points)).toEqual([31, 31]);
  const [best] = members.sort((a, b) => a.current_price! - b.current_price!);
  expect(groups[0].best_tracking_id).toBe(best!.id);

  const told = async (): Promise<number[]> =>
    (await rosa.get('/api/mobile/notifications')).notifications.flatMap(
      ({ data }: any) => data?.price_tracking_id ?? [],
    );
  const { trackings } = await rosa.get('/price_trackings');
  const fallen = trackings.filter((one: PriceTracking) => one.drop_pct! > 5);
  expect(fallen).not.toHaveLength(0);
  expect(await told()).toEqual(expect.arrayContaining(fallen.map(({ id }: PriceTracking) => id)));
  expect(await told()).toEqual(await told());

  const { trips } = await rosa.get(`/users/${user.id}/user_trip_preferences`);
  const { id } = trips.find(({ region }: { region: string }) => region === 'Italy');
  const { trip_context } = await rosa.get(`/price_trackings?user_trip_preference_id=${id}`);
  expect(trip_context).toMatchObject({
    ...{ arrival_city: 'Rome', departure_city: 'Venice', no_of_adults: 2 },
    stays: [
      { city: 'Rome', checkin: '2027-04-15', checkout: '2027-04-19' },
      { city: 'Florence', checkin: '2027-04-19', checkout: '2027-04-23' },
      { city: 'Venice', checkin: '2027-04-23', checkout: '2027-04-26' },
    ],
  });
  const { tracking } = await rosa.post('/price_trackings', {
    ...{ ...flight, depart_date: '2027-04-15', return_date: '2027-04-26' },
    user_trip_preference_id: id,
  });
  const { current_price } = tracking;
  const address = `/users/${user.id}/user_trip_preferences/${id}`;
  expect((await rosa.get(address)).price_trackings).toMatchObject([
    { id: tracking.id, label: 'London – Rome', current_price },
  ]);
  await rosa.call('DELETE', address);
  expect((await rosa.call('GET', `/price_trackings/${tracking.id}`)).status).toBe(404);
});
