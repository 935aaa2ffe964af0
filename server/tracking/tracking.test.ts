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
  origin: 'London',
  destination: 'Rome',
  one_way: false,
  adults: 2,
  children_ages: [5],
  depart_date: dayFrom(40),
  return_date: dayFrom(44),
  cabin_class: 'ECONOMY',
};

async function guest() {
  const phone = openPhone(server.origin);
  await phone.beGuest();
  await phone.call('PATCH', '/profile', { user: { preferred_currency: 'EUR' } });
  const search = async (cabin_class = ''): Promise<FlightOffer[]> => {
    const asked = {
      cabin_class,
      start_location: 'London',
      end_location: 'Rome',
      adults: '2',
      children_ages: '5',
      start_date: flight.depart_date,
      end_date: flight.return_date,
    };
    const { flights } = await phone.get(`/flights/search?${new URLSearchParams(asked)}`);
    return flights.sort((a: FlightOffer, b: FlightOffer) => a.price.total - b.price.total);
  };
  const track = async (body: object): Promise<any> =>
    (await phone.post('/price_trackings', body)).tracking;
  const letPass = (days: number) => phone.post('/dev/clock', { addMs: days * DAY });
  return { ...phone, search, track, letPass };
}

test('a tracking costs what the search shows, day after day, until the journey begins', async () => {
  const phone = await guest();
  const [cheapest, , other] = await phone.search();
  const numbers = other.itineraries.flatMap(({ segments }) =>
    segments.map(({ carrierCode, number }) => `${carrierCode}${number}`),
  );
  const any = await phone.track({ ...flight, currency: 'EUR', initial_price: 99_999 });
  const picked = await phone.track({ ...flight, currency: 'EUR', flight_numbers: numbers });
  expect(any).toMatchObject({ initial_price: cheapest.price.total, drop_pct: 0, points: 1 });
  expect(picked.current_price).toBe(other.price.total);
  const business = await phone.track({ ...flight, currency: 'EUR', cabin_class: 'BUSINESS' });
  const [inBusiness] = await phone.search('BUSINESS');
  expect(business.current_price).toBe(inBusiness.price.total);
  expect(business.current_price).toBeGreaterThan(any.current_price);

  await phone.letPass(10);
  const [later] = await phone.search();
  const { tracking } = await phone.get(`/price_trackings/${any.id}`);
  expect(tracking.price_series).toHaveLength(11);
  expect(tracking.price_series[0].price).toBe(cheapest.price.total);
  expect(tracking.current_price).toBe(later.price.total);

  await phone.letPass(32);
  const { trackings, used } = await phone.get('/price_trackings');
  expect(used).toBe(0);
  for (const old of trackings as PriceTracking[]) {
    expect(old.outdated).toBe(true);
    expect(old.current_price).toBe(old.price_series!.at(-1)!.price);
  }
});

test('a changed tracking forgets the airports of its old place, and compares with its own first price', async () => {
  const phone = await guest();
  await phone.post('/dev/clock', { now: '2026-12-09T10:30:00Z' });
  const { id } = (await phone.get('/api/mobile/auth/me')).user;
  const dates = { depart_date: '2027-06-10', return_date: '2027-06-14' };
  const way = { ...flight, ...dates, origin: 'Lisbon', children_ages: [] };
  await phone.track({ ...way, flight_numbers: ['TP2932', 'TP2070'] });
  await phone.track({ ...way, destination: 'Rom' });
  const { groups } = await phone.get('/price_trackings/comparison?locale=de');
  const names = { origin: 'Lissabon', destination: 'Rom' };
  expect(groups).toMatchObject([{ trackings: [names, names] }]);

  const pushes = () => phone.get(`/dev/pushes/velmora_${id}`);
  expect(await pushes()).toEqual([]);
  await phone.letPass(40);
  const fallen = { title: 'The price fell by 8%', body: 'Lisbon – Rome' };
  expect(await pushes()).toContainEqual(expect.objectContaining(fallen));
  expect(await pushes()).toEqual([]);
  await phone.signInWithGoogle('Ada');
  const { notifications } = await phone.get('/api/mobile/notifications');
  expect(notifications).toContainEqual(expect.objectContaining(fallen));
  const inGerman = await phone.get('/api/mobile/notifications?locale=de');
  expect(inGerman.notifications).toContainEqual(
    expect.objectContaining({ body: 'Lissabon – Rom' }),
  );
});

test('nobody is told to wait until there is no bed left', async () => {
  const phone = await guest();
  await phone.post('/dev/clock', { now: '2026-12-09T10:30:00Z' });
  const { id } = await phone.track({
    ...flight,
    depart_date: '2027-01-31',
    return_date: '2027-02-04',
  });
  const advice = async () => (await phone.get(`/price_trackings/${id}`)).tracking.ai_recommendation;
  await phone.letPass(30);
  expect(await advice()).toMatchObject({ recommendation: 'wait' });
  await phone.letPass(20);
  expect(await advice()).toBeNull();
});

test('trackings of one route are compared, and each drop is told once', async () => {
  const phone = openPhone(server.origin);
  await phone.post('/dev/clock', { now: '2027-03-01T12:00:00Z' });
  const { token, user } = await phone.post('/dev/sample', { name: 'rosa' });
  const rosa = openPhone(server.origin, token);
  const { groups } = await rosa.get('/price_trackings/comparison');
  expect(groups).toHaveLength(1);
  const members: FlightTracking[] = groups[0].trackings;
  expect(members.map(({ points }) => points)).toEqual([31, 31]);
  const [best] = members.sort((a, b) => a.current_price! - b.current_price!);
  expect(groups[0].best_tracking_id).toBe(best.id);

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
    arrival_city: 'Rome',
    departure_city: 'Venice',
    no_of_adults: 2,
    stays: [
      { city: 'Rome', checkin: '2027-04-15', checkout: '2027-04-19' },
      { city: 'Florence', checkin: '2027-04-19', checkout: '2027-04-23' },
      { city: 'Venice', checkin: '2027-04-23', checkout: '2027-04-26' },
    ],
  });
  const inSpanish = await rosa.get(`/price_trackings?user_trip_preference_id=${id}&locale=es`);
  expect(inSpanish.trip_context).toMatchObject({
    arrival_city: 'Roma',
    departure_city: 'Venecia',
    stays: [{ city: 'Roma' }, { city: 'Florencia' }, { city: 'Venecia' }],
  });
  const { tracking } = await rosa.post('/price_trackings', {
    ...flight,
    depart_date: '2027-04-15',
    return_date: '2027-04-26',
    user_trip_preference_id: id,
  });
  const { current_price } = tracking;
  const address = `/users/${user.id}/user_trip_preferences/${id}`;
  expect((await rosa.get(address)).price_trackings).toMatchObject([
    { id: tracking.id, origin: 'London', destination: 'Rome', current_price },
  ]);
  await rosa.call('DELETE', address);
  expect((await rosa.call('GET', `/price_trackings/${tracking.id}`)).status).toBe(404);
});
