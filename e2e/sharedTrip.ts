/*
 * Makes one of Maya's sample trips public through the backend, without touching the page, and
 * returns the path of its public page.
 */
import { openPhone } from '../server/testing/phone';
import type { TripListItem } from '../src/records/trip';
import type { Phone } from './phone';

/** A trip of Maya's, for anybody who has its link. */
export async function sharedTrip(phone: Phone, name: string): Promise<string> {
  const { token, user } = await phone.tell('sample', { name: 'maya' });
  const owner = openPhone(phone.address, token);
  const path = `/users/${user.id}/user_trip_preferences`;
  const { trips } = (await owner.get(path)) as { trips: TripListItem[] };
  // The name must match exactly; without such a trip this throws.
  const { id } = trips.find((trip) => trip.name === name)!;
  const { body } = await owner.call('PATCH', `${path}/${id}/make_public`);
  return `/public-trip/${body.share_token}`;
}
