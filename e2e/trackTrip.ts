import { openPhone } from '../server/testing/phone';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

/** The phone is Adam's, and the prices of flights from London and of rooms are tracked for his first trip. */
export async function trackTrip(phone: Phone, party: { adults?: number } = {}) {
  await signInAs(phone, 'adam');
  const { token, user } = await phone.tell('sample', { name: 'adam' });
  const backend = openPhone(phone.address, token);
  const [{ id }] = (await backend.get(`/users/${user.id}/user_trip_preferences`)).trips;
  const asked = { user_trip_preference_id: id, origin: 'London', ...party };
  await backend.post('/trip_concierge_runs', asked);
  return { backend, id };
}
