import type { FlightOffer } from '@/records/flightOffer';
import type { HotelOffer } from '@/records/hotelOffer';
import type { DayItinerary, UserTrip } from '@/records/trip';
import { openPhone } from '../testing/phone';

export const person = (given_name: string) => ({
  title: 'ms',
  gender: 'f',
  given_name,
  family_name: 'Lee',
  born_on: '1990-04-27',
  email: 'ann@example.com',
  phone_number: '1',
});

const COUPLE = [person('Ann'), person('Eve')];

const landingOf = ({ itineraries: [there] }: FlightOffer) => there.segments.at(-1)!.arrival.at;

/** A traveller who may pay in the app. */
export async function openBuyer(origin: string) {
  const { token, user } = await openPhone(origin).post('/dev/sample', { name: 'adam' });
  const phone = openPhone(origin, token);
  const list = `/users/${user.id}/user_trip_preferences`;

  async function pay(kind: 'flight' | 'hotel', order: object) {
    const { booking, client_secret } = await phone.post(`/${kind}_bookings`, order);
    const path = `/${kind}_bookings/${booking.id}`;
    await phone.post(`/card_payments/${client_secret}/charge`);
    const { booking: paid } = await phone.post(`${path}/confirm`);
    return { ...paid, cancel: () => phone.post(`${path}/cancel`) };
  }

  function tripOf(id: number) {
    const path = `${list}/${id}`;
    const read = (): Promise<UserTrip> => phone.get(path);
    return {
      id,
      path,
      read,
      days: async () => (await read()).day_itineraries as DayItinerary[],
      /** What is paid for and of no use to it, by day. */
      missed: async () =>
        (await read()).date_fit_alerts
          ?.map(({ day, reason }) => `${day}: ${reason?.split(': ')[1]}`)
          .join(', '),
      move: (from_date: string, to_date: string, how: object = { keep_plan: true }) =>
        phone.call('PATCH', path, { user_trip_preference: { from_date, to_date }, ...how }),
      async ask(message: string) {
        const { draft } = await phone.get(`${path}/edit`);
        await phone.post(`${path}/drafts/${draft.id}/process_message`, { message });
        await phone.post(`${path}/apply_draft`);
      },
      copy: async () => tripOf((await phone.post(`${path}/clone`)).id),
    };
  }

  return {
    ...phone,
    list,
    plan: async (query: string) => tripOf((await phone.plan(query)).user_trip_preference.id),
    async roomsIn(city: string, from: string, to: string): Promise<HotelOffer[]> {
      const search = { city, check_in_date: from, check_out_date: to, adults: '2' };
      return (await phone.get(`/hotels/search?${new URLSearchParams(search)}`)).hotels;
    },
    sleep: ({ name, offers }: HotelOffer, checkin: string, checkout: string, guest = 'Ann') =>
      pay('hotel', {
        offer_id: offers[0].id,
        guests: [person(guest)],
        occupancy: 2,
        hotel_summary: { name, checkin, checkout },
      }),
    /** With the flight that lands the latest. */
    async fly(from: string, to: string, date: string, back = '', people = COUPLE) {
      const search = { start_location: from, end_location: to, start_date: date, end_date: back };
      const query = new URLSearchParams({ ...search, adults: `${people.length}` });
      const { flights } = (await phone.get(`/flights/search?${query}`)) as {
        flights: FlightOffer[];
      };
      const [offer] = flights
        .filter(({ source }) => source === 'DUFFEL')
        .sort((a, b) => landingOf(b).localeCompare(landingOf(a)));
      const paid = await pay('flight', { offer_id: offer.id, passengers: people });
      return { ...paid, lands: landingOf(offer) };
    },
  };
}
