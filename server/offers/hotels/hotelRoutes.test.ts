import type { DatePrices } from '../../../src/records/flightOffer';
import type { HotelDetails, HotelOffer } from '../../../src/records/hotelOffer';
import type { RunningServer } from '../../startServer';
import { openPhone, startTestServer } from '../../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

const dayFrom = (days: number) =>
  new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);

const query = (asked: Record<string, string>) => String(new URLSearchParams(asked));

test('a family in two rooms sees one total in the strip, the list and on the hotel’s page', async () => {
  const phone = openPhone(server.origin);
  await phone.beGuest();
  await phone.call('PATCH', '/profile', { user: { preferred_currency: 'EUR' } });
  const asked = {
    check_in_date: dayFrom(20),
    check_out_date: dayFrom(23),
    room_configs: '[{"adults":1,"children":[5]},{"adults":1,"children":[13]}]',
    ratings: '3,4',
    city: 'Lissabon',
  };
  const strip = (): Promise<DatePrices> => phone.get(`/hotels/date_prices?${query(asked)}`);
  await strip();
  const { complete, dates } = await strip();
  expect([complete, dates.length]).toEqual([true, 7]);
  for (const { price, search } of dates) {
    const { hotels } = await phone.get(`/hotels/search?${query({ ...asked, ...search })}`);
    const [cheapest] = hotels as HotelOffer[];
    expect(cheapest.offers[0].price).toEqual({ total: price, currency: 'EUR' });
    const party = { rooms: '2', adults: '2', children_ages: '5,13', currency: 'EUR' };
    const { hotel } = await phone.get(
      `/hotels/details?${query({ hotel_id: cheapest.hotelId, ...search, ...party })}`,
    );
    const { rooms } = hotel as HotelDetails;
    expect(rooms.map((room) => [room.offerId, room.price])).toEqual(
      cheapest.offers.map((offer) => [offer.id, offer.price.total]),
    );
    expect((hotels as HotelOffer[]).map(({ rating }) => rating)).not.toContain(5);
  }
});

test.each([
  [{ city: 'Atlantis' }, /größeren Stadt/],
  // Other towns of the country are no answer.
  [{ city: 'Cascais, Portugal' }, /größeren Stadt/],
  [{ city: 'Rom', latitude: '-40', longitude: '-120' }, /größeren Stadt/],
  [{ check_out_date: dayFrom(9) }, /einen Tag später/],
  [{ check_in_date: dayFrom(-1) }, /ab heute/],
])('%o is refused in the traveller’s language', async (change, words) => {
  const asked = { check_in_date: dayFrom(9), check_out_date: dayFrom(10), city: 'Rom', ...change };
  const { status, body } = await openPhone(server.origin).call(
    'GET',
    `/hotels/search?${query({ ...asked, locale: 'de' })}`,
  );
  expect([status, body.error]).toEqual([422, expect.stringMatching(words)]);
});
