/*
 * Drives the map of a trip day and checks that places and hotels set there reach the backend. Most
 * journeys open a day of a sample trip through openDay and then compare two views: what the page
 * shows, and what a separate client, opened by otherPhone with a token of its own, reads from the
 * backend. Backend reads are repeated inside phone.until wherever a change may still be on its
 * way. Journeys that go offline or make the backend fail put that right again before they expect
 * the change to arrive.
 */
import type { DayItinerary, Trip } from '../src/records/trip';
import { openPhone } from '../server/testing/phone';
import { addStop, pressLong } from './addStop';
import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

const LINK = 'https://www.google.com/maps/place/Ginjinha/@38.7139,-9.1395,17z';

/** A trip of Maya's, as another phone of hers has it. */
async function otherPhone(phone: Phone, length: number) {
  // The token makes the client below independent of the page: it gets only the address and this
  // token, so what it reads is what the backend holds, not what the page shows.
  const { token, user } = await phone.tell('sample', { name: 'maya' });
  const backend = openPhone(phone.address, token);
  const list = `/users/${user.id}/user_trip_preferences`;
  const { trips } = await backend.get(list);
  // Picks by length, and the first match wins. With no trip of that length, find gives undefined
  // and taking the id from it throws here.
  const { id } = trips.find((trip: Trip) => trip.no_of_days === length);
  return { backend, user, trip: (await backend.get(`${list}/${id}`)) as Trip };
}

/** Opens a day of Maya's, and tells what another phone of hers knows of the trip. */
async function openDay(phone: Phone) {
  await signInAs(phone, 'maya');
  const { backend, user, trip } = await otherPhone(phone, 4);
  const { id, day_itineraries: days } = trip;
  await phone.open(`/day/${days![0].id}?tripId=${id}&tripType=user_trip&userId=${user.id}`);
  // Days are counted from 1 and the list from 0, so dayOf(2) reads days[1]. The ids are looked up
  // once, but the day itself is fetched anew on every call, which is what lets phone.until notice
  // a change.
  const dayOf = (number: number): Promise<DayItinerary> =>
    backend.get(`/user_day_itineraries/${days![number - 1].id}`);
  return {
    dayOf,
    /** The places of the traveller's own on the first day. */
    async ownPlaces(): Promise<string> {
      // A day without destinations gives an empty string, and two places give "Bakery,Ginjinha".
      // Comparing the whole string with one name therefore proves both that this place is there
      // and that no other own place is.
      const { destinations } = await dayOf(1);
      const own = (destinations ?? []).filter(({ stop_kind }) => stop_kind === 'custom');
      return own.map(({ name }) => name).join();
    },
  };
}

/** By its marker. */
const openPlace = (phone: Phone, name: string) =>
  phone
    .control(new RegExp(`: ${name}`))
    .first()
    .click();

journey('what was added and removed offline is right on another phone', async (phone) => {
  const { ownPlaces } = await openDay(phone);
  await addStop(phone, 'Bakery');
  // The first stop has to be on the backend before the connection goes. Otherwise the later
  // removal would concern a stop that the backend never had, and would not show that a removal is
  // carried over.
  await phone.until('the backend has it', async () => (await ownPlaces()) === 'Bakery');

  await phone.offline();
  await pressLong(phone);
  await phone.press('Stop');
  await phone.press('Paste');
  await phone.type('Paste coordinates or a map link', LINK);
  await phone.screenshot('place pasted');
  await phone.press('Add stop');
  await phone.see(/^Stop saved on this phone/);
  await phone.press(/more stop/);
  await phone.see('Saved on this phone');
  await openPlace(phone, 'Ginjinha');
  await phone.see(/syncs when you’re back online/);
  await phone.press('Close');

  await openPlace(phone, 'Bakery');
  await phone.press('Remove pin');
  await phone.confirm('Remove pin');
  await phone.see(/^Removed on this phone/);
  await phone.seeNoMore(/: Bakery/);
  await phone.screenshot('places offline');

  // Two changes wait by now, the added Ginjinha and the removed Bakery, and both must go out
  // without another press.
  await phone.online();
  await phone.seeNoMore(/Saved on this phone/);
  await phone.see(/: Ginjinha/);

  await phone.until('the backend is right', async () => (await ownPlaces()) === 'Ginjinha');
  const other = await phone.another();
  await signInAs(other, 'maya');
  // Cuts the address off the current URL, which leaves path and query, so the second phone opens
  // the same day of the same trip.
  await other.open(phone.page.url().slice(phone.address.length));
  await other.see(/: Ginjinha/);
  await other.seeNoMore(/Bakery/);
});

journey('the next day starts at the hotel that was chosen on the map', async (phone) => {
  const { dayOf } = await openDay(phone);
  await pressLong(phone);
  await phone.page.getByRole('radio', { name: 'Hotel' }).click();
  await phone.type('Hotel', 'Avenida');
  await phone.set.advance(500);
  await phone.press(/^Hotel Avenida Palace/);
  await phone.press('Stay here');
  await phone.see('Overnight: Hotel Avenida Palace');
  await phone.screenshot('place hotel');
  // The hotel was chosen on day 1, but the start is read from day 2, and from the backend, before
  // the page moves on to that day.
  const { location_to_start: start } = await dayOf(2);
  if (start?.name !== 'Hotel Avenida Palace') throw new Error(`It starts at ${start?.name}`);
  await phone.press('Next');
  await phone.see('Day 2 of 4');
  await phone.see('Overnight: Hotel Avenida Palace');
});

journey(
  'who signs out takes no change along that still waited',
  async (phone) => {
    const { ownPlaces } = await openDay(phone);
    // Only addresses with /stops after the day fail, so the added stop has to wait on the phone
    // while the day itself can still be read.
    await phone.tell('misbehave', { match: '^/user_day_itineraries/.*/stops', status: 503 });
    await addStop(phone, 'Bakery');
    await phone.see(/^Stop saved on this phone/);
    await phone.press('Plan');
    await phone.press('Profile');
    // The backend must answer again before the sign-out, since the waiting stop is expected to
    // arrive once that is confirmed. ownPlaces can still look afterwards, because it uses its own
    // token.
    await phone.behave();
    await phone.press('Sign out');
    await phone.confirm('Sign out');
    await phone.until('the change has arrived', async () => (await ownPlaces()) === 'Bakery');
  },
  { expectedErrors: [/status of 503/] },
);

journey('a hotel that a plan only names gets its place before the trip is saved', async (phone) => {
  await signInAs(phone, 'maya');
  await phone.open();
  const plan = '5 days in Lisbon\nHotel: Casa do Bairro\nDay 1: Alfama\nDay 2: Belém Tower';
  await phone.type(/Where would you like to go/, plan);
  await phone.press('Plan Trip');
  await phone.press('I Agree & Continue');
  await phone.see('More actions');
  await phone.open(`/user-trip/${(await otherPhone(phone, 5)).trip.id}`);
  await phone.press('More actions');
  await phone.press('Save for offline use');
  await phone.press('Pin Casa do Bairro on the map');
  await phone.see('Casa do Bairro · overnight stay');
  await phone.type('Paste coordinates or a map link', '38.7139, -9.1395');
  await phone.screenshot('place stay');
  await phone.press('Save stay');
  await phone.until('all nights there are on the map', async () => {
    const { day_itineraries: days } = (await otherPhone(phone, 5)).trip;
    // Five days give five entries, and join writes a missing value as nothing. The expected text
    // thus means that the first four nights are located and that the fifth day has no such value,
    // hence the comma at the end.
    return days!.map(({ stay }) => stay?.located).join() === 'true,true,true,true,';
  });
  await phone.seeNoMore('Casa do Bairro · overnight stay');
});
